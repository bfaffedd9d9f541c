/*
 * Keeps a tile for each cell of a column in _tiles, keyed by the cell and not by its position, so
 * that a tile can follow a cell that moves. createdView() makes the first tiles; later
 * createView() replaces them and removeView() drops them. Damage is only passed on to the effects
 * layer here.
 */
#include "board_view/mechanics/column/ColumnLayer.h"

#include <fmt/format.h>

#include "board_view/cells/CellsLayer.h"
#include "board_view/effects/EffectsLayer.h"
#include "match3/board/ColumnData.h"
#include "match3/board/FieldTable.h"
#include "match3/explosions/ConcreteEffect.h"
#include "match3/generation/cellSelectors.h"
#include "match3/timeline/BoardViews.h"
#include "platform/tween/Delayed.h"

namespace game::board_view {

using match3::ColumnData;
using match3::Direction;
using match3::GameCell;

const ClassInfo& ColumnLayer::info() {
    static const ClassInfo info = ClassInfo::of<ColumnLayer, BaseCellLayer>("board_view.mechanics.column.ColumnLayer")
                                      .inject(&ColumnLayer::_views)
                                      .inject(&ColumnLayer::_effects)
                                      .postConstruct(&ColumnLayer::createdView);
    return info;
}

void ColumnLayer::createdView() {
    _views->add(this, &ColumnLayer::explode);
    for (GameCell* cell : _table->selectCells(match3::selectors::COLUMN_WORK_CELLS)) {
        createView(*cell);
    }
}

// The cell must have column data. The front cell of cellsArea is "top" only in a column that
// points to TOP; in the others the back cell is. A column to the RIGHT thus begins with
// "bottom_horizontal" and ends with "top_horizontal".
std::string ColumnLayer::getPartId(const GameCell& cell) {
    const ColumnData& column = *cell.columnData;
    const bool isHead = &cell == column.cellsArea.front();
    const bool isEnd = isHead || &cell == column.cellsArea.back();
    const char* const part = !isEnd ? "middle" : isHead == (column.direction == Direction::TOP) ? "top" : "bottom";
    return fmt::format("{}_{}{}", part, Direction::isVertical(column.direction) ? "vertical" : "horizontal",
                       column.type == ColumnData::PROGRESS ? "_progress" : "");
}

void ColumnLayer::place(EffectAnimation& clip, const GameCell& cell) {
    CellsLayer::place(clip, cell.posX(), cell.posY());
    // Columns to the right use the same pictures as the other horizontal ones, mirrored.
    clip.setScaleX(cell.columnData->direction == Direction::RIGHT ? -1 : 1);
}

void ColumnLayer::createView(GameCell& cell, float delay) {
    removeView(cell);
    // A level of 2 gives "top_vertical2"; a level of 0, or a cell missing from the map, gives
    // "top_vertical_destroyed".
    const int* const level = cell.columnData->cells.find(&cell);
    const auto clip =
        make<EffectAnimation>(getPartId(cell) + (level && *level > 0 ? std::to_string(*level) : "_destroyed"), true);
    clip->stop();
    place(*clip, cell);
    addChild(clip);
    _tiles.set(&cell, {clip, {cell.posX(), cell.posY()}});
    // A delay of zero or less shows the tile at once.
    if (delay > 0) {
        clip->setVisible(false);
        tween::Delayed::call(delay, clip.get(), [tile = clip.get()] { tile->setVisible(true); });
    }
}

void ColumnLayer::removeView(const GameCell& cell) {
    if (const ColumnTile* const tile = _tiles.find(&cell)) {
        tile->clip->clean();
        _tiles.remove(&cell);
    }
}

void ColumnLayer::updateCellGraphics(const GameCell& cell) {
    if (ColumnTile* const tile = _tiles.find(&cell)) {
        // The noted position must change with the clip, because getView() compares with it and not
        // with the cell.
        tile->position = {cell.posX(), cell.posY()};
        CellsLayer::place(*tile->clip, cell.posX(), cell.posY());
    }
}

display::DisplayObject* ColumnLayer::getView(int posX, int posY) const {
    for (const auto& [cell, tile] : _tiles) {
        if (tile.position == match3::Position{posX, posY}) {
            return tile.clip.get();
        }
    }
    return nullptr;
}

// The tile stays as it is here.
void ColumnLayer::explode(const match3::ExplodeColumnViewAction& action) {
    _effects->showConcreteEffect(match3::ConcreteEffect::COLUMN_DAMAGE, action.cell->posX(), action.cell->posY(),
                                 action.level);
}

}  // namespace game::board_view
