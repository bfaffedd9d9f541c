#pragma once

#include "display/drawing/QuadBatch.h"
#include "display/tree/BaseLayer.h"

namespace game::match3 {
class FieldTable;
}

namespace game::board_view {

/// The ground under the cells, and the edge that it has towards the player.
class CellsBackLayer : public display::BaseLayer {
public:
    explicit CellsBackLayer(const match3::FieldTable& table);
    void construct() override;

    /// After cells came, went or moved.
    void drawBack();

    /// The edges. They lie over whatever covers the holes of the board.
    const Ref<display::BaseLayer> border = make<display::BaseLayer>("layer_field_border_front");

private:
    const match3::FieldTable& _table;
    const Ref<display::QuadBatch> _ground = make<display::QuadBatch>();
    const Ref<display::QuadBatch> _edges = make<display::QuadBatch>();
};

}  // namespace game::board_view
