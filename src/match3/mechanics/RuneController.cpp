/*
 * Turns runes that stand on an exit into combinations, and measures how far the others have come.
 * setupSource gathers the level's paths and must run before runeAdd, which does nothing without
 * them. Each rune gets its own copy of the rest of the nearest path; the end of every move finds
 * its index on that copy anew, and getProgeress adds these indexes up. Leaving through an exit
 * needs no path.
 */
#include "match3/mechanics/RuneController.h"

#include <algorithm>
#include <limits>

#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/generation/blockerSelectors.h"
#include "match3/generation/cellSelectors.h"
#include "match3/matching/Combination.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

Position positionOf(const GameStone* stone) {
    return {stone->posX(), stone->posY()};
}

/// Selects runes that have reached an exit and can leave.
bool RUNE_COMPLETE(GameCell* cell, GameStone* stone) {
    // The stone is tested before it is used, because an exit cell may be empty.
    return cell->isRuneEscape && stone && stone->countsAs()->rune && !stone->lockCombination &&
           !selectors::BLOCKERS(cell, stone);
}

struct Nearest {
    size_t index = 0;
    // Starts at the largest float so that the first position measured replaces it; for an empty
    // path the index stays 0.
    float distance = std::numeric_limits<float>::max();
};

/// The position of the path that is nearest to `to`; the first one if several are.
Nearest findNearest(const std::vector<Position>& path, Position to) {
    Nearest nearest;
    for (size_t index = 0; index < path.size(); ++index) {
        const float distance = Position::distance(path[index], to);
        if (distance < nearest.distance) {
            nearest = {index, distance};
        }
    }
    return nearest;
}

/// Whether the rune follows a path. False if it was destroyed, or has become another stone in the meantime.
bool isOnItsWay(const GameStone* stone) {
    const RuneStoneInfo* way = stone->getInfo().rune();
    return way && way->runePath && !stone->isDestroyed();
}

// The positions from the rune's index to the end of its path, its own included: index 7 on a path
// of 10 gives 3. Only for runes that pass isOnItsWay, since neither pointer is checked here.
int ahead(const GameStone* rune) {
    const RuneStoneInfo& way = *rune->getInfo().rune();
    return static_cast<int>(way.runePath->size()) - way.pathIndex;
}

}  // namespace

const ClassInfo& RuneController::info() {
    static const ClassInfo info = ClassInfo::of<RuneController, Object>("match3.mechanics.RuneController")
                                      .inject(&RuneController::_ed)
                                      .inject(&RuneController::_field)
                                      .inject(&RuneController::_counter)
                                      .preDestroy(&RuneController::preDestroy);
    return info;
}

void RuneController::preDestroy() {
    // Takes back the listener that setupSource adds, so that no event reaches a destroyed
    // controller.
    _ed->removeEventListener(M3GameEvent::MOVE_END, {this, &RuneController::onPlayerMoveEnd});
}

void RuneController::setupSource() {
    for (const GameCell* cell : _field->fieldTable()->selectCells(selectors::RUNE_PATH_CELLS)) {
        // These point into the cells themselves, so the cells must live as long as the controller
        // uses its paths.
        _paths.push_back(&cell->runePath);
    }
    if (_paths.empty()) {
        Cc::log("RuneController no rune path for analitics");
        return;
    }
    _ed->addEventListener(M3GameEvent::MOVE_END, {this, &RuneController::onPlayerMoveEnd});
    // Runes that are on the board from the start get their paths here; later ones come through
    // runeAdd.
    for (GameStone* stone : _field->fieldTable()->selectStones(selectors::ALL, SelectType::ACTIVE_FIELD)) {
        runeAdd(stone);
    }
}

void RuneController::runeAdd(GameStone* stone) {
    RuneStoneInfo* way = _paths.empty() || !stone->ownKind()->rune ? nullptr : stone->getInfo().rune();
    // A rune that has a path already is passed over, which keeps it from being listed twice and
    // from losing its progress.
    if (way && !way->runePath) {
        way->runePath = findNearPath(positionOf(stone));
        _runesWithPath.push_back(stone);
    }
}

/// The rest of the nearest path, from its point nearest to the position on.
const RuneController::Path* RuneController::findNearPath(Position position) const {
    // Needs at least one path; runeAdd makes sure of that before it calls.
    const Path* best = _paths.front();
    Nearest nearest;
    for (const Path* path : _paths) {
        const Nearest here = findNearest(*path, position);
        if (here.distance < nearest.distance) {
            nearest = here;
            best = path;
        }
    }
    // If the fourth of eight positions is nearest, the copy holds the last five. Progress is
    // therefore measured from where the rune was met, not from the start of the level's path.
    return _field->arena().create<Path>(best->begin() + static_cast<std::ptrdiff_t>(nearest.index), best->end());
}

void RuneController::onPlayerMoveEnd(events::Event&) {
    // Must come before the loop, which uses each rune's info and path without checking them.
    std::erase_if(_runesWithPath, std::not_fn(isOnItsWay));
    for (const GameStone* rune : _runesWithPath) {
        RuneStoneInfo& way = *rune->getInfo().rune();
        // Searched anew from the rune's position rather than counted up, so a rune that was moved
        // back loses progress.
        way.pathIndex = static_cast<int>(findNearest(*way.runePath, positionOf(rune)).index);
    }
}

void RuneController::haveCompletedRunes(std::vector<Combination*>& result) {
    FieldTable& table = *_field->fieldTable();
    // This runs in nearly every frame, so the whole board is only searched if an exit holds a rune.
    if (std::ranges::none_of(table.runeEscapeCells(),
                             [](GameCell* cell) { return RUNE_COMPLETE(cell, cell->getStone()); })) {
        return;
    }
    const std::vector<GameStone*> runes = table.selectStones(RUNE_COMPLETE, SelectType::ACTIVE_FIELD);
    for (GameStone* rune : runes) {
        // The rune leaves in the direction of the cell it stands on.
        rune->setEscaped(table.getCell(rune->posX(), rune->posY())->getDirection());
        result.push_back(_field->arena().create<Combination>(rune, nullptr, Combination::Stones{},
                                                             Combination::Stones{}, ExplosionEffect::RUNE));
        // Otherwise a rune that is leaving could still count as one on its way in getProgeress.
        std::erase(_runesWithPath, rune);
    }
    if (!runes.empty()) {
        _counter->setCounterValue("runeEscapeMove", _counter->getValue("move_count"));
        // Lowered by the number that leave together, so two runes at once free two places.
        _counter->decrementCounterValue(ON_FIELD, static_cast<int>(runes.size()));
    }
}

double RuneController::getProgeress(int destroyed, int need) const {
    if (_field->unitTest || _paths.empty()) {
        return -1;
    }
    const int missing = need - destroyed;
    // Also catches a need of 0, which would otherwise be a divisor below.
    if (missing < 1) {
        return 1;
    }
    std::vector<GameStone*> nearest;
    // The list is only cleaned at the end of a move, so runes that were lost since then are left
    // out here.
    std::ranges::copy_if(_runesWithPath, std::back_inserter(nearest), isOnItsWay);
    std::ranges::stable_sort(nearest, {}, ahead);
    // Only as many runes as the goal still lacks may add to it, those with the shortest way left
    // first.
    nearest.resize(std::min(nearest.size(), static_cast<size_t>(missing)));
    int length = 0;
    int done = 0;
    for (const GameStone* rune : nearest) {
        length += static_cast<int>(rune->getInfo().rune()->runePath->size());
        done += rune->getInfo().rune()->pathIndex;
    }
    // With need 4, destroyed 1 and two runes at index 3 and 5 on paths of 10, the share is 8/20 =
    // 0.4 and the result 1/4 + 0.4 * 2/4 = 0.45. Without runes the length is 0, and the share
    // stays 0 instead of dividing by it.
    const float share = length > 0 ? static_cast<float>(done) / static_cast<float>(length) : 0;
    return static_cast<float>(destroyed) / static_cast<float>(need) +
           share * static_cast<float>(nearest.size()) / static_cast<float>(need);
}

}  // namespace game::match3
