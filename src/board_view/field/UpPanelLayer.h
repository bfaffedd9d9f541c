#pragma once

#include "display/tree/BaseLayer.h"

namespace game::board_view {

/// For what lies over the panel above the board. It takes no touches.
class UpPanelLayer : public display::BaseLayer {
public:
    UpPanelLayer() : BaseLayer("layer_field_up_panel") { touchable = false; }
};

}  // namespace game::board_view
