#pragma once

#include "display/drawing/QuadBatch.h"
#include "display/tree/BaseLayer.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class FieldTable;
}

namespace game::board_view {

/// The ground under the cells, and the edge that it has towards the player.
class CellsBackLayer : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    CellsBackLayer() : BaseLayer("layer_field_cells") {}

    /// After cells came, went or moved.
    void drawBack();

    /// The edges. They lie over whatever covers the holes of the board.
    const Ref<display::BaseLayer> border = make<display::BaseLayer>("layer_field_border_front");

private:
    void initialise();

    match3::FieldTable* _table = nullptr;
    const Ref<display::QuadBatch> _ground = make<display::QuadBatch>();
    const Ref<display::QuadBatch> _edges = make<display::QuadBatch>();
};

}  // namespace game::board_view
