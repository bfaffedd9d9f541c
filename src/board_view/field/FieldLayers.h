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
    /// True for most layers; the others stay fixed on the screen while a large board pans.
    bool followsCamera = true;
};

/// All layers of a level's board, from bottom to top.
std::vector<FieldLayer> fieldLayers(context::Injector& level);
/// The layers that are notified, in this order, when a cell changed, and whose items platforms carry.
std::vector<BaseCellLayer*> cellLayersOf(context::Injector& level);
/// The layers whose items conveyors carry.
std::vector<BaseCellLayer*> conveyorLayersOf(context::Injector& level);

}  // namespace game::board_view
