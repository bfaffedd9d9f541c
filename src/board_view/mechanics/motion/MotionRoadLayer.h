#pragma once

#include "board_view/cells/CellBoundLayer.h"

namespace game::board_view {

/// The roads of motion stones: on each cell with a "roadType" the picture "road1" to "road11".
class MotionRoadLayer : public CellBoundLayer {
public:
    MotionRoadLayer() : CellBoundLayer("layer_motion_road") {}

    void updateCellGraphics(const match3::GameCell& cell) override;
    bool getRotate() const override { return true; }
};

}  // namespace game::board_view
