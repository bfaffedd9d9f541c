#pragma once

#include "display/tree/BaseLayer.h"

namespace game::board_view {

/// The layer for what lies above the panel over the board. It takes no touches.
class UpPanelLayer : public display::BaseLayer {
public:
    UpPanelLayer() : BaseLayer("layer_field_up_panel") { touchable = false; }
};

}  // namespace game::board_view
