/*
 * Chooses which stones on the board an opening chest's items land on. The constructor collects the
 * candidates once; each updateStonesForDrop call then strikes out those that are taken, picks
 * targets for one item and remembers them in _used. Earlier items therefore have the first choice,
 * and an object should serve a single attempt. Within an item, preferred stones come first and the
 * shuffled regular and bonus ones fill the gaps.
 */
#include "match3/mechanics/chest/ChestTargets.h"

#include <algorithm>
#include <unordered_map>

#include "match3/board/CellColor.h"
#include "match3/board/ChestData.h"
#include "match3/board/GameField.h"
#include "match3/board/RandomGenerator.h"
#include "match3/board/gameStoneSorters.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/generation/targetSelectors.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/chest/RuneDropCell.h"
#include "match3/mechanics/mirror/MirrorController.h"
#include "platform/base/quickSort.h"
#include "platform/util/ArrayUtils.h"

namespace game::match3 {

namespace {

/// Appends the first stones of `from` that the list doesn't hold yet, until it holds `count`.
void fillUp(ChestTargets::Stones& list, const ChestTargets::Stones& from, int count) {
    for (GameStone* stone : from) {
        // The check for duplicates is needed because the preferred stones usually come from the
        // same lists that later fill the gaps. The list may stay shorter than the count.
        if (std::ssize(list) < count && std::ranges::count(list, stone) == 0) {
            list.push_back(stone);
        }
    }
}

}  // namespace

ChestTargets::ChestTargets(const GameField& field, const StoneTypeSet& spared, RandomGenerator& random,
                           const AbstractStonePathfinder& fallController)
    : _field(field), _random(random), _fallController(fallController) {
    const FieldTable& table = *field.fieldTable();
    _regular = table.selectStones(selectors::REGULAR_CHEST(spared, false), SelectType::ACTIVE_FIELD);
    _bonus = table.selectStones(selectors::REGULAR_BONUS_CHEST(spared), SelectType::ACTIVE_FIELD);
    _forGhost = table.selectStones(selectors::GHOST_CHEST, SelectType::ACTIVE_FIELD);
}

ChestTargets::Stones ChestTargets::updateStonesForDrop(const ChestDataItem& item, const GameStone& dropStone) {
    for (Stones* candidates : {&_regular, &_bonus, &_forGhost}) {
        // Strikes out cells locked by chests that have already opened, and stones given to earlier
        // items of this attempt, whose cells are not locked yet.
        std::erase_if(*candidates, [this](const GameStone* stone) {
            return _field.getCell(stone->posX(), stone->posY())->chestSpawnLocked ||
                   std::ranges::count(_used, stone) > 0;
        });
    }
    const Stones targets = selectTargets(item, dropStone);
    _used.insert(_used.end(), targets.begin(), targets.end());
    return targets;
}

ChestTargets::Stones ChestTargets::selectTargets(const ChestDataItem& item, const GameStone& dropStone) {
    int count = item.getCount();
    Stones targets;
    // A ghost has its own candidates and no fallback, so it may get fewer targets than its count,
    // or none.
    if (item.kind() == StoneType::GHOST) {
        ArrayUtils::shuffleArray(_forGhost, _random);
        fillUp(targets, _forGhost, count);
        return targets;
    }

    // These are filtered and shuffled copies, so what doesn't suit this item remains available to
    // the next.
    Stones regular = selectAvailableStones(_regular, dropStone);
    Stones bonus = selectAvailableStones(_bonus, dropStone);
    Stones highPriority = selectHighPriority(item, dropStone, regular, bonus);
    if (dropStone.spawnCellColor) {  // an item that colours cells is only thrown at preferred targets
        // With a count of 5 and 3 preferred stones, 3 are thrown and the other lists add nothing.
        count = std::min(count, static_cast<int>(highPriority.size()));
    }
    const auto sortByUsed = [this](const GameStone* a, const GameStone* b) {
        // Colour targets are read from the board anew and may include stones given to earlier
        // items. Those go to the back, to be used only when the fresh ones run out.
        return std::ranges::count(_used, a) > 0 ? 1 : std::ranges::count(_used, b) > 0 ? -1 : 0;
    };
    quickSort(highPriority, sortByUsed);
    for (const Stones* candidates : {&highPriority, &regular, &bonus}) {
        fillUp(targets, *candidates, count);
    }
    return targets;
}

// The lists come by reference because a branch may reorder them: sorting for CLIMB also changes
// the order in which selectTargets later fills up from the regular stones.
ChestTargets::Stones ChestTargets::selectHighPriority(const ChestDataItem& item, const GameStone& dropStone,
                                                      Stones& regular, Stones& bonus) {
    const auto isLikeTemplate = [&](const GameStone* stone) { return stone->ownKind() == dropStone.ownKind(); };
    Stones result;
    if (item.kind() && (item.kind() == StoneType::RUNE_ANY || item.kind()->rune)) {
        RuneDropCell(_field, _random, _fallController).selectHightPriority(result, regular, bonus, item.getCount());
    } else if (item.kind()) {
        // Stones of the template's own kind are not preferred, but can still be reached through
        // the fallback lists.
        std::ranges::remove_copy_if(regular, std::back_inserter(result), isLikeTemplate);
        std::ranges::remove_copy_if(bonus, std::back_inserter(result), isLikeTemplate);
    } else if (item.effect() == StoneEffect::CLIMB) {
        sortByGravity(regular);
        fillUp(result, regular, item.getCount());
    } else if (item.effect()) {
        result = regular;
        // The first throw of an effect keeps the template's kind, so a stone of that kind is moved
        // to the front to receive it. With C alike, A B C D becomes C A B D.
        if (const auto alike = std::ranges::find_if(result, isLikeTemplate); alike != result.end()) {
            std::rotate(result.begin(), alike, alike + 1);
        }
    } else if (dropStone.spawnCellColor) {
        result = cellColorSelector(dropStone.spawnCellColor);
    }
    return result;
}

ChestTargets::Stones ChestTargets::selectAvailableStones(const Stones& stones, const GameStone& dropStone) const {
    Stones result;
    std::ranges::copy_if(stones, std::back_inserter(result), [&](const GameStone* stone) {
        const GameCell* cell = _field.getCell(stone->posX(), stone->posY());
        // Both rules depend on the thrown stone, so the constructor can't apply them to the shared
        // lists.
        return !(cell->mirror && MirrorController::notAvailadleStayOnMirror(&dropStone)) &&
               !(cell->hasPuddle() && dropStone.countsAs() == StoneType::GLASS);
    });
    ArrayUtils::shuffleArray(result, _random);
    return result;
}

ChestTargets::Stones ChestTargets::cellColorSelector(const CellColor* cellColor) const {
    const CellSelector takesColor =
        selectors::MOVABLE_NO_RUNES_NO_COLORS_OR_ENEMY(cellColor == CellColor::LIGHT, cellColor);
    Stones result;
    for (const GameCell* cell : _field.fieldTable()->selectCells(takesColor, SelectType::ACTIVE_FIELD)) {
        result.push_back(cell->getStone());
    }
    // If no cell takes the colour, the regular candidates count as preferred, so the item can
    // still be thrown.
    if (result.empty()) {
        result = _regular;
    }
    ArrayUtils::shuffleArray(result, _random);
    return result;
}

void ChestTargets::sortByGravity(Stones& stones) const {
    constexpr int MOST_STEPS = 20;
    std::unordered_map<const GameStone*, int> stepsDown;
    for (const GameStone* stone : stones) {
        // The map starts a new entry at 0, and the reference lets the loop below count in place.
        int& steps = stepsDown[stone];
        const GameCell* cell = _field.getCell(stone->posX(), stone->posY());
        // Follows each cell's own direction until there is no next cell in the active area: a
        // stone with three cells below it gets 3. The limit ends the walk where directions lead
        // round in a ring.
        while (steps < MOST_STEPS && (cell = _field.getCellNear(cell->posX(), cell->posY(), cell->getDirection(),
                                                                SelectType::ACTIVE_FIELD))) {
            ++steps;
        }
    }
    quickSort(stones, GameStoneGravitySorter(stepsDown, _random));
}

}  // namespace game::match3
