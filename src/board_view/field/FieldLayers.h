// Which layer lies over which.
#pragma once

#include <vector>

#include "display/tree/BaseLayer.h"

namespace game::context {
class Injector;
}

namespace game::board_view {

struct FieldLayer {
    Ref<display::BaseLayer> layer;
    /// Most do; the others stay where they are on the screen while a large board pans.
    bool followsCamera = true;
};

/// All layers of a level's board, from below.
std::vector<FieldLayer> fieldLayers(context::Injector& level);

}  // namespace game::board_view
