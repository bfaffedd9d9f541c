// The layers of what lies on cells, under the stones.
#pragma once

#include "board_view/cells/BottomLayerBase.h"

namespace game::board_view {

class IceLayer : public BottomLayerBase {
public:
    IceLayer() : BottomLayerBase("layer_field_ice", ICE_VIEW) {}
};

class InkLayer : public BottomLayerBase {
public:
    InkLayer() : BottomLayerBase("layer_field_ink", INK_VIEW) {}
};

class PuddleLayer : public BottomLayerBase {
public:
    PuddleLayer() : BottomLayerBase("layer_field_puddle", PUDDLE_VIEW) {}

    /// Removes the puddle's view at the first hit, however deep it is. What is left of it comes with the next update.
    bool explodeCell(const match3::GameCell& cell) override {
        removeCellView(cell);
        return true;
    }
};

class PlatformsLayer : public BottomLayerBase {
public:
    PlatformsLayer() : BottomLayerBase("layer_field_platform", PLATFORM_VIEW) {}

    bool explodeCell(const match3::GameCell& /*cell*/) override { return false; }
};

}  // namespace game::board_view
