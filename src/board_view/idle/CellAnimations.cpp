/*
 * Runs two independent glints from delayed calls that are set up with the object. showColor()
 * takes one coloured cell at a time from _colorPass and schedules itself again, while
 * showMirrors() runs once and spreads the mirrors over the length of a single glint. Both look up
 * their stones when they are due, and preDestroy() ends what is still pending.
 */
#include "board_view/idle/CellAnimations.h"

#include "board_view/cells/Cell.h"
#include "board_view/cells/CellsLayer.h"
#include "match3/board/FieldTable.h"
#include "match3/generation/blockerSelectors.h"
#include "platform/tween/Delayed.h"
#include "platform/tween/Tweens.h"

namespace game::board_view {

using match3::GameStone;
using match3::SelectType;
using tween::Delayed;

namespace {

constexpr double COLOR_GLINT_PERIOD = 0.8;

}  // namespace

const ClassInfo& CellAnimations::info() {
    static const ClassInfo info = ClassInfo::of<CellAnimations, Object>("board_view.idle.CellAnimations")
                                      .inject(&CellAnimations::_table)
                                      .inject(&CellAnimations::_cells)
                                      .postConstruct(&CellAnimations::initialize)
                                      .preDestroy(&CellAnimations::preDestroy);
    return info;
}

void CellAnimations::initialize() {
    Delayed::call(COLOR_GLINT_PERIOD, this, &CellAnimations::showColor);
    Delayed::call(0.1, this, &CellAnimations::showMirrors);
}

void CellAnimations::preDestroy() {
    tween::Tweens::killTweensOf(this);
}

void CellAnimations::showColor() {
    const std::vector<GameStone*> stones =
        _table->selectStones(match3::selectors::CELL_COLORS, SelectType::ACTIVE_FIELD);
    if (stones.empty()) {
        // This ends the chain for good, as nothing else here schedules showColor() after the
        // start.
        return;
    }
    if (const GameStone* const stone = _colorPass.next(stones)) {
        _cells->getCell(stone->posX(), stone->posY())->playColor();
    }
    Delayed::call(COLOR_GLINT_PERIOD, this, &CellAnimations::showColor);
}

/// Plays the glint on all mirrors in a random order. The last one starts before the first one ends.
void CellAnimations::showMirrors() {
    std::vector<GameStone*> stones = _table->selectStones(match3::selectors::MIRROR_STONES, SelectType::ACTIVE_FIELD);
    if (stones.empty()) {
        return;
    }
    ArrayUtils::randomSort(stones);
    // Starts the first mirror and takes the length of the glint from the result. With 2 s and 4
    // mirrors the interval is 0.5 s, and the others follow at 0.5, 1 and 1.5 s.
    const float interval = _cells->getCell(stones.front()->posX(), stones.front()->posY())->playMirror() /
                           static_cast<float>(stones.size());
    for (size_t index = 1; index < stones.size(); ++index) {
        // Passes the cell and not the stone, which may have left the board by the time of the
        // call.
        Delayed::call(interval * static_cast<float>(index), this, &CellAnimations::playMirror,
                      match3::Position{stones[index]->posX(), stones[index]->posY()});
    }
}

void CellAnimations::playMirror(match3::Position cell) {
    _cells->getCell(cell.x, cell.y)->playMirror();
}

}  // namespace game::board_view
