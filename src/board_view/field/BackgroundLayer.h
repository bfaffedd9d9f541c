#pragma once

#include "display/drawing/QuadBatch.h"
#include "display/tree/BaseLayer.h"
#include "platform/base/ClassInfo.h"

namespace game::board_view {

struct BoardLook;

/// The picture behind the board. Positions are in the coordinates of its parent, and don't move with the camera.
class BackgroundLayer : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    BackgroundLayer() : BaseLayer("layer_field_backgound") {}

    /// Covers the stage and keeps its proportions; the excess is cropped on the left or on top.
    void resizeBack(const Rectangle& stage);
    /// The rectangle of the whole picture.
    const Rectangle& place() const { return _place; }

    /// Adds the part of the picture at `place` to the batch. Drawn over something, it hides that behind the background.
    void copyTo(display::QuadBatch& batch, const Rectangle& place) const;

private:
    void initBackground();

    BoardLook* _look = nullptr;
    Ref<display::Image> _image;
    const Ref<display::QuadBatch> _back = make<display::QuadBatch>();
    Rectangle _place;
};

}  // namespace game::board_view
