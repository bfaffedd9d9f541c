#pragma once

#include "display/tree/BaseLayer.h"

namespace game::match3 {
class GameCell;
}

namespace game::board_view {

/// A layer whose items belong to cells.
class BaseCellLayer : public display::BaseLayer {
public:
    explicit BaseCellLayer(std::string_view name) : BaseLayer(name) { touchable = false; }

    /// Shows what the cell is now.
    virtual void updateCellGraphics(const match3::GameCell& /*cell*/) {}
};

}  // namespace game::board_view
