#pragma once

#include "display/drawing/QuadBatch.h"
#include "display/tree/BaseLayer.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class FieldTable;
}

namespace game::board_view {

class CellsLayer;

/// The ground under the cells.
class CellsBackLayer : public display::BaseLayer {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    CellsBackLayer() : BaseLayer("layer_field_cells") {}

    /// Redraws the ground; call after cells were added, removed or moved.
    void drawBack();
    /// Draws only when cells changed and have then stayed as they are for a while. Returns true if any had changed.
    bool redrawBackIfChanged();

private:
    void initialise();

    match3::FieldTable* _table = nullptr;
    CellsLayer* _cells = nullptr;
    Ref<display::Image> _backImage;
    const Ref<display::QuadBatch> _batch = make<display::QuadBatch>();
};

}  // namespace game::board_view
