// Conversions from cells to board pixels.
#pragma once

#include <cmath>

#include "board_view/cells/CellsLayer.h"
#include "match3/generation/Area.h"
#include "platform/geom/Rectangle.h"

namespace game::board_view {

inline Rectangle pixelsOf(const match3::Area& cells) {
    const auto pixels = [](int count) { return static_cast<float>(count) * CellsLayer::CELL; };
    return {pixels(cells.posX), pixels(cells.posY), pixels(cells.width()), pixels(cells.height())};
}

inline Rectangle pixelsOf(int posX, int posY) {
    return pixelsOf({posX, posY, posX + 1, posY + 1});
}

/// The window in which the active area is shown, whichever camera is current: the layers move under it.
inline Rectangle windowOf(const match3::Area& activeArea) {
    return pixelsOf({0, 0, activeArea.width(), activeArea.height()});
}

/// The cells with the room that marks take past their edges: so many pixels in the way that the marks are turned to, or
/// behind them if it is negative.
inline Rectangle withMarks(const Rectangle& cells, const display::DisplayObjectContainer& marks, float past) {
    Rectangle all = cells;
    for (int i = 0; i < marks.numChildren(); ++i) {
        const float rotation = marks.getChildAt(i)->rotation();
        all = all.unionWith(
            {cells.x - past * std::sin(rotation), cells.y + past * std::cos(rotation), cells.width, cells.height});
    }
    return all;
}

}  // namespace game::board_view
