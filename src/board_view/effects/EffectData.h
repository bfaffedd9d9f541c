#pragma once

#include "display/tree/DisplayObject.h"

namespace game::match3 {
class GameCell;
}

namespace game::board_view {

/// An effect's view, and the cell that it belongs to.
struct EffectData {
    const match3::GameCell* cell;
    Weak<display::DisplayObject> view;
    /// The view is removed, not carried along, when its cell is carried away.
    bool removeView;
};

}  // namespace game::board_view
