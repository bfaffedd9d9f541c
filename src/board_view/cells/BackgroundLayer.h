#pragma once

#include "display/drawing/QuadBatch.h"
#include "display/tree/BaseLayer.h"

namespace game::match3 {
class FieldTable;
}

namespace game::board_view {

/// The picture behind the board, and the same picture once more before it, wherever there is no board: there it covers
/// what falls in, and what passes under a hole.
class BackgroundLayer : public display::BaseLayer {
public:
    BackgroundLayer(const match3::FieldTable& table, const Ref<display::SceneryTexture>& picture);
    void construct() override;

    /// Both in pixels of the board: the stage, whose right bottom corner is the picture's, and the part of the board
    /// that is played now. All else is covered.
    void fill(const Rectangle& stage, const Rectangle& board);

    const Ref<display::BaseLayer> mask = make<display::BaseLayer>("layer_field_mask_front");

private:
    void cover(const Rectangle& place);

    const match3::FieldTable& _table;
    const Ref<display::Image> _back;
    const Ref<display::Image> _piece;
    const Ref<display::QuadBatch> _batch = make<display::QuadBatch>();
};

}  // namespace game::board_view
