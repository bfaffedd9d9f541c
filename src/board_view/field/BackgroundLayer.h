#pragma once

#include "display/drawing/QuadBatch.h"
#include "display/tree/BaseLayer.h"
#include "platform/base/ClassInfo.h"

namespace game::board_view {

struct BoardLook;

/// The picture behind the board. Places are in the coordinates of its parent, and don't move with the camera.
class BackgroundLayer : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    BackgroundLayer() : BaseLayer("layer_field_backgound") {}

    /// Covers the stage and keeps its proportions; what is too much is lost on the left or on top.
    void resizeBack(const Rectangle& stage);
    /// Where all of the picture lies.
    const Rectangle& place() const { return _place; }

    /// Adds what of the picture lies at a place. Drawn over something, it looks as if that wasn't there.
    void copyTo(display::QuadBatch& batch, const Rectangle& place) const;

private:
    void initBackground();

    BoardLook* _look = nullptr;
    Ref<display::Image> _image;
    const Ref<display::QuadBatch> _back = make<display::QuadBatch>();
    Rectangle _place;
};

}  // namespace game::board_view
