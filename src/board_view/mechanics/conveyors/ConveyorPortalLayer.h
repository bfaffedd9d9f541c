#pragma once

#include "board_view/cells/CellBoundLayer.h"
#include "match3/board/Direction.h"

namespace game::board_view {

/// The gates at which stones leave a belt and come back onto it.
class ConveyorPortalLayer : public CellBoundLayer {
public:
    ConveyorPortalLayer() : CellBoundLayer("layer_field_conveyor_portal") {}

    /// Adds a gate at one side of a cell; without a side it does nothing.
    void createPortalGraphic(const match3::GameCell& cell, const match3::Direction* side);

    /// A gate that fades is hidden once it is half transparent.
    void updateVisibility(int posX, int posY, bool visible, float alpha) override;
    bool everyFrameUpdate() const override { return true; }
};

}  // namespace game::board_view
