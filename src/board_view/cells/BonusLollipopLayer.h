#pragma once

#include "display/tree/BaseLayer.h"

namespace game::board_view {

/// The layer in which lollipops fly, above the scores.
class BonusLollipopLayer : public display::BaseLayer {
public:
    BonusLollipopLayer() : BaseLayer("layer_field_lollipop") {}
};

}  // namespace game::board_view
