// Which layer lies over which, and which of them belong to cells.
#pragma once

#include <vector>

#include "display/tree/BaseLayer.h"

namespace game::context {
class Injector;
}

namespace game::board_view {

class BaseCellLayer;

struct FieldLayer {
    Ref<display::BaseLayer> layer;
    /// Most do; the others stay where they are on the screen while a large board pans.
    bool followsCamera = true;
};

/// All layers of a level's board, from below.
std::vector<FieldLayer> fieldLayers(context::Injector& level);
/// Those that are told when a cell changed, in this order, and whose items platforms carry.
std::vector<BaseCellLayer*> cellLayersOf(context::Injector& level);
/// Those whose items conveyors carry.
std::vector<BaseCellLayer*> conveyorLayersOf(context::Injector& level);

}  // namespace game::board_view
