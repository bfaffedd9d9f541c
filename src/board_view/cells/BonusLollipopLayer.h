#pragma once

#include "display/tree/BaseLayer.h"

namespace game::board_view {

/// Where lollipops fly, over the scores.
class BonusLollipopLayer : public display::BaseLayer {
public:
    BonusLollipopLayer() : BaseLayer("layer_field_lollipop") {}
};

}  // namespace game::board_view
