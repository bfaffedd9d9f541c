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

    /// Has the picture fill a rectangle that is given in pixels of the board, with its right bottom corner in the
    /// rectangle's.
    void fill(const Rectangle& stage);
    /// After holes came or went, or the view moved on.
    void updateMask();

    const Ref<display::BaseLayer> mask = make<display::BaseLayer>("layer_field_mask_front");

private:
    void cover(const Rectangle& place);

    const match3::FieldTable& _table;
    const Ref<display::Image> _back;
    const Ref<display::Image> _piece;
    const Ref<display::QuadBatch> _batch = make<display::QuadBatch>();
};

}  // namespace game::board_view
