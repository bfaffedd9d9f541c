// The layers of what lies on cells.
#pragma once

#include "board_view/cells/CellsLayer.h"

namespace game::board_view {

struct PlatformsLayer : CellsLayer {
    PlatformsLayer();
};
struct CellColorsLayer : CellsLayer {
    CellColorsLayer();
};
struct IceLayer : CellsLayer {
    IceLayer();
};
struct PuddleLayer : CellsLayer {
    PuddleLayer();
};
struct InkLayer : CellsLayer {
    InkLayer();
};

}  // namespace game::board_view
