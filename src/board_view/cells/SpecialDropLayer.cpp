/*
 * Gives cells their drop arrows and finds an arrow by cell or by position. One map leads from a
 * cell to its arrow, and a large arrow is entered there under each of its source cells; a table
 * remembers which cell stood at a position at the last update. A platform move runs
 * duplicateCells, then swap for the cells that moved, then updateTable, because swap needs the
 * table as it was before the move. For conveyors, swapCells does the whole exchange in one call.
 */
#include "board_view/cells/SpecialDropLayer.h"

#include <algorithm>

#include "board_view/cells/CellsLayer.h"
#include "board_view/field/FieldItemsVisibilityController.h"
#include "match3/board/DropData.h"
#include "match3/board/FieldTable.h"
#include "match3/board/specialDrops.h"

namespace game::board_view {

using match3::CellDropArrowType;
using match3::Direction;
using match3::GameCell;
using match3::GameStone;

namespace {

bool looksTheSame(const GameStone& a, const GameStone& b) {
    return a.countsAs() == b.countsAs() && a.effect() == b.effect() && a.mark == b.mark && a.level() == b.level();
}

// Keeps the first of several lookalikes, in the order of the sources: stones A and B from one cell
// and B and C from the next become A, B, C. Each source must have dropData, which is used
// unchecked.
std::vector<const GameStone*> mergeStonesFromSources(std::span<const GameCell* const> sources) {
    std::vector<const GameStone*> merged;
    for (const GameCell* source : sources) {
        for (const GameStone* stone : source->dropData->getSpecialDropStones()) {
            if (std::ranges::none_of(merged, [&](const GameStone* other) { return looksTheSame(*stone, *other); })) {
                merged.push_back(stone);
            }
        }
    }
    return merged;
}

}  // namespace

const ClassInfo& SpecialDropLayer::info() {
    static const ClassInfo info =
        ClassInfo::of<SpecialDropLayer, PlatformMovedCellLayer>("board_view.cells.SpecialDropLayer")
            .inject(&SpecialDropLayer::_visibilityController)
            .postConstruct(&SpecialDropLayer::initializeCells);
    return info;
}

void SpecialDropLayer::construct() {
    PlatformMovedCellLayer::construct();
    addChild(layerForBigViews);
    addChild(layerForSmallViews);
}

void SpecialDropLayer::initializeCells() {
    // The same size as the board, so that its range check in hasMasterPolySpecialCell also holds
    // for the board's positions.
    _tableCells = {_table->width(), _table->height()};
}

void SpecialDropLayer::dispose() {
    _cellsSpecial.clear();
    _duplicate.clear();
    PlatformMovedCellLayer::dispose();
}

SpecialDropArrowView* SpecialDropLayer::getSpecialDropArrow(const GameCell* cell) const {
    const auto found = _cellsSpecial.find(cell);
    return found != _cellsSpecial.end() ? found->second.get() : nullptr;
}

SpecialDropArrowView* SpecialDropLayer::getView(int posX, int posY) const {
    const GameCell* const owner = _tableCells.getItem(posX, posY);
    // During a platform move the owner's arrow may still be set aside, so that map is asked first.
    // A null owner is a key in neither map and gives null.
    const auto setAside = _duplicate.find(owner);
    return setAside != _duplicate.end() ? setAside->second.get() : getSpecialDropArrow(owner);
}

Ref<display::DisplayObject> SpecialDropLayer::getClone(display::DisplayObject& view) const {
    // The cast to a reference throws std::bad_cast for a view of another type.
    return dynamic_cast<const SpecialDropArrowView&>(view).clone();
}

void SpecialDropLayer::nextFallStone(const GameStone& stone) {
    if (SpecialDropArrowView* const arrow = getSpecialDropArrow(stone.spawnedCell)) {
        arrow->actionAnimate(*stone.spawnedCell);
    }
}

Rectangle SpecialDropLayer::withSmallArrows(const Rectangle& cells) const {
    constexpr float HALF = CellsLayer::CELL / 2;
    // The range of the cells' centres, over which each small arrow's bounds are swept. If a cell
    // were 100 high and the area ran from 0 to 300, the centres would run from 50 to 250; an arrow
    // reaching from 60 to 40 above its origin would then cover -10 to 210, and the area would grow
    // upwards by 10.
    const Rectangle middles = cells.inflated(-HALF, -HALF);
    Rectangle all = cells;
    for (const auto& [cell, arrow] : _cellsSpecial) {
        if (!arrow->isPolydropArrow()) {
            const Rectangle own = arrow->getBounds(arrow->parent());
            all = all.unionWith({middles.x + own.x - arrow->x(), middles.y + own.y - arrow->y(),
                                 middles.width + own.width, middles.height + own.height});
        }
    }
    return all;
}

// Which cells have arrows.

void SpecialDropLayer::updateCellGraphics(const GameCell& cell) {
    if (CellDropArrowType::hasDropArrow(cell.dropData)) {
        updateSingleArrow(cell);
    } else {
        updatePolyArrow(cell);
    }
}

void SpecialDropLayer::updateSingleArrow(const GameCell& cell) {
    const std::vector<GameStone*>& stones = cell.dropData->getSpecialDropStones();
    const bool showsStones = CellDropArrowType::isSpecialDropArrow(cell.dropData) && !stones.empty();
    if (const SpecialDropArrowView* const shown = getSpecialDropArrow(&cell)) {
        // Only a small arrow goes when there is nothing left to show. A large one stays, because
        // other cells may hold it too.
        if (!showsStones && !shown->isPolydropArrow()) {
            removeSpecialDropArrow(cell);
        }
        return;
    }
    // The large arrow beside the cell already stands for its stones, so a small one would show
    // them twice.
    if (!showsStones || hasMasterPolySpecialCell(cell)) {
        return;
    }
    // A vector of GameStone* doesn't convert to one of const GameStone*, so it is rebuilt from the
    // iterators. Only the pointers are copied.
    const auto arrow = make<SpecialDropArrowView>(cell, SpecialDropArrowView::Stones(stones.begin(), stones.end()));
    CellsLayer::place(*arrow, cell.posX(), cell.posY());
    arrow->setRotation(CellsLayer::getFallRotation(cell.getDirection()));
    layerForSmallViews->addChild(arrow);
    giveArrow(cell, arrow);
}

bool SpecialDropLayer::hasMasterPolySpecialCell(const GameCell& cell) const {
    return std::ranges::any_of(Direction::normal(), [&](const Direction* side) {
        const int x = cell.posX() + side->x;
        const int y = cell.posY() + side->y;
        return _tableCells.isInRange(x, y) &&
               std::ranges::count(getSpecialPolyArrowSourceCells(*_table, x, y), &cell) > 0;
    });
}

void SpecialDropLayer::updatePolyArrow(const GameCell& cell) {
    const std::vector<const GameCell*> sources = getSpecialPolyArrowSourceCells(*_table, cell.posX(), cell.posY());
    // Once a large arrow is built, its sources are in the map, so a repeated update of this cell
    // stops here and doesn't stack a second view on the first.
    if (getSpecialDropArrow(&cell) ||
        std::ranges::any_of(sources, [this](const GameCell* source) { return _cellsSpecial.contains(source); })) {
        return;
    }
    SpecialDropArrowView::Stones stones = mergeStonesFromSources(sources);
    if (stones.empty()) {
        return;
    }
    // There is a stone, so there is a source too, and the list can't be empty. That matters
    // because isPolydropArrow tells a large arrow by its directions alone.
    SpecialDropArrowView::Directions directions(sources.size());
    std::ranges::transform(sources, directions.begin(), &GameCell::getDirection);
    const auto arrow = make<SpecialDropArrowView>(cell, std::move(stones), std::move(directions));
    CellsLayer::place(*arrow, cell.posX(), cell.posY());
    layerForBigViews->addChild(arrow);
    for (const GameCell* source : sources) {
        giveArrow(*source, arrow);
    }
}

void SpecialDropLayer::giveArrow(const GameCell& cell, Ref<SpecialDropArrowView> arrow) {
    // The map and the table change together, here and in removeSpecialDropArrow; otherwise getView
    // would miss the arrow or look up a cell that has none.
    _cellsSpecial[&cell] = std::move(arrow);
    _tableCells.putItem(cell.posX(), cell.posY(), &cell);
}

void SpecialDropLayer::removeSpecialDropArrow(const GameCell& cell) {
    // The cell must have an arrow, since an empty node has no mapped value. The extracted node
    // holds its reference until the view has left its parent.
    _cellsSpecial.extract(&cell).mapped()->removeFromParent(true);
    _tableCells.putItem(cell.posX(), cell.posY(), nullptr);
}

// Cells that move.

void SpecialDropLayer::duplicateCells() {
    _duplicate = std::exchange(_cellsSpecial, {});
}

void SpecialDropLayer::swap(const GameCell& cell1, const GameCell& cell2) {
    for (const GameCell* cell : {&cell1, &cell2}) {
        // The cells already have their new positions, while the table still names the former
        // owners. If A moved from (1,1) to (2,1) and B took its place, the table gives A for
        // (1,1), and B receives A's arrow. Extracting it leaves in _duplicate only the arrows that
        // no cell has taken over.
        if (const auto setAside = _duplicate.extract(_tableCells.getItem(cell->posX(), cell->posY()))) {
            _cellsSpecial[cell] = setAside.mapped();
        }
    }
}

void SpecialDropLayer::updateTable() {
    // What is still set aside belongs to cells that took no part in a swap, and returns to them.
    for (const auto& [cell, arrow] : std::exchange(_duplicate, {})) {
        _cellsSpecial[cell] = arrow;
    }
    // Positions that have lost their arrow would otherwise keep their old owner.
    _tableCells.clear();
    for (const auto& [cell, arrow] : _cellsSpecial) {
        _tableCells.putItem(cell->posX(), cell->posY(), cell);
    }
}

void SpecialDropLayer::swapCells(std::span<const CellMove> cellsToSwap) {
    // Reading from a copy makes the order of the moves irrelevant. With A to B and then B to C, C
    // still gets B's former arrow, although B's entry has been overwritten by then. The copy also
    // keeps alive an arrow whose entry is erased on the way.
    const Arrows before = _cellsSpecial;
    for (const auto& [from, to] : cellsToSwap) {
        if (const auto found = before.find(from); found != before.end()) {
            _cellsSpecial[to] = found->second;
        } else {
            _cellsSpecial.erase(to);
        }
    }
    updateTable();
}

// The camera.

bool SpecialDropLayer::hasAnyClipAlphaItem() const {
    return layerForBigViews->numChildren() > 0 || layerForSmallViews->numChildren() > 0;
}

/// A large arrow belongs to several cells. It doesn't fade with one of them while another one is visible.
void SpecialDropLayer::updateAlphaClipping(int posX, int posY, bool visible, float alpha) {
    SpecialDropArrowView* const view = getView(posX, posY);
    if (!view) {
        return;
    }
    // If the cell at this position goes dark while another cell of the same arrow is visible, the
    // arrow stays visible with alpha 1. If only this cell is visible, the given alpha holds. The
    // order of the map doesn't matter, since this cell's own turn leaves alpha as it is.
    for (const auto& [cell, arrow] : _cellsSpecial) {
        if (arrow.get() == view && _visibilityController->visiblePosition(cell->posX(), cell->posY())) {
            visible = true;
            alpha = cell->posX() == posX && cell->posY() == posY ? alpha : 1;
        }
    }
    view->setVisible(visible);
    view->setAlpha(alpha);
}

}  // namespace game::board_view
