#pragma once

#include "board_view/createGraphics.h"
#include "display/drawing/QuadBatch.h"
#include "display/tree/BaseLayer.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class FieldTable;
}

namespace game::board_view {

/// The picture behind the board, and the same picture once more before it, wherever there is no board: there it covers
/// what falls in, and what passes under a hole.
class BackgroundLayer : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    BackgroundLayer() : BaseLayer("layer_field_backgound") {}

    /// Both in pixels of the board: the stage, whose right bottom corner is the picture's, and the part of the board
    /// that is played now. All else is covered.
    void fill(const Rectangle& stage, const Rectangle& board);

    const Ref<display::BaseLayer> mask = make<display::BaseLayer>("layer_field_mask_front");

private:
    void initialise();
    void cover(const Rectangle& place);

    match3::FieldTable* _table = nullptr;
    BoardLook* _look = nullptr;
    Ref<display::Image> _back;
    Ref<display::Image> _piece;
    const Ref<display::QuadBatch> _batch = make<display::QuadBatch>();
};

}  // namespace game::board_view
