/*
 * Lets inkwells pour at the end of a cycle and inks the cell of a destroyed one. A pour advances
 * the inkwells, picks targets, writes the ink into the board and reports it to the ink controller,
 * and only then queues the actions that show it. What was noted before a camera change limits both
 * the inkwells that count and the targets, until the next cycle end clears it.
 */
#include "match3/mechanics/ink/InkwellController.h"

#include "match3/ai/BlockersUpdateBossHealthAction.h"
#include "match3/ai/BossBlockerDataParams.h"
#include "match3/board/GameField.h"
#include "match3/board/RandomGenerator.h"
#include "match3/explosions/Explosion.h"
#include "match3/generation/blockerSelectors.h"
#include "match3/generation/mechanicSelectors.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/StoneUtils.h"
#include "match3/mechanics/ink/InkController.h"
#include "match3/mechanics/ink/InkwellSpawnInkAction.h"
#include "match3/mechanics/motion/MotionController.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"
#include "platform/util/ArrayUtils.h"

namespace game::match3 {

namespace {

using InkwellTier = std::vector<bool (*)(GameCell*, GameStone*)>;

/// What inkwells aim at. A tier is only used if those before it have fewer targets than there is ink to pour.
const std::vector<InkwellTier>& inkwellTiers() {
    using namespace selectors;
    // The order of the tiers is the order of preference. A stone that fits several is taken in the
    // earliest.
    static const std::vector<InkwellTier> tiers = {
        {KEY_STONES, MARK},
        {REGULAR_STONES, BONUS, CRAFT, GLASS, PUDDLE},
        {GNOME, LOCK, NET, SWIRL_STONE, MILK_STONES, RUNE, HORN_STONES, FLOWER_STONES, WOLF_STONES},
        {EMPTY_COLUMN_STONES, EMPTY_STONES},
    };
    return tiers;
}

}  // namespace

const ClassInfo& InkwellController::info() {
    static const ClassInfo info = ClassInfo::of<InkwellController, Object>("match3.mechanics.ink.InkwellController")
                                      .inject(&InkwellController::_field)
                                      .inject(&InkwellController::_timeline)
                                      .inject(&InkwellController::_builderDO)
                                      .inject(&InkwellController::_inkController)
                                      .inject(&InkwellController::_motionController)
                                      .inject(&InkwellController::_random);
    return info;
}

void InkwellController::updateInk(Explosion* explosion) {
    constexpr float SPILLING = 0.2f;
    const GameStone* stone = explosion->stone();
    if (stone->ownKind() != StoneType::INKWELL || !stone->isDestroyed()) {
        return;
    }
    GameCell* cell = _field->getCell(stone->posX(), stone->posY());
    // The ink starts with age 0, whatever age an earlier layer had left on the cell.
    cell->inkCounter = 0;
    cell->inkLevel = 1;
    _timeline->show(UpdateCellsAction{{cell}}, SPILLING);
    _inkController->addInkCount(1);
}

void InkwellController::updateInkwellCount(bool force) {
    // Once _canExecute is false, calls without force skip the search of the board, so inkwells
    // that appear later need a forced call.
    if (force || _canExecute) {
        _canExecute = !_field->fieldTable()->selectStones(selectors::INKWELL).empty();
    }
}

void InkwellController::cameraIsChanging() {
    if (!_canExecute) {
        return;
    }
    // Notes are replaced, not added to: what counts is the board just before the latest camera
    // change.
    _seenTargets.clear();
    _seenTargets.note(*_field->fieldTable(), selectors::FOR_INKWELL);
    _seenInkwells.clear();
    _seenInkwells.note(*_field->fieldTable(), selectors::INKWELL);
}

CycleEndMechanicResult InkwellController::internalExecuteCycleEndMechanic() {
    const bool hasPoured = spawnInk();
    // Cleared only after spawnInk, which reads both notes, and cleared even when nothing was
    // poured.
    _seenTargets.clear();
    _seenInkwells.clear();
    return hasPoured ? CycleEndMechanicResult::BREAK : CycleEndMechanicResult::NONE;
}

bool InkwellController::spawnInk() {
    constexpr float TIPPING = 0.4f;
    InkwellSpawnData data{advanceInkwells(), {}, _builderDO->inkwellData.count};
    // A count below 1 must not get further: InkwellSpawnInkAction divides by it. The inkwells
    // whose turn it was have their counters back at 0 by now, so without a target they wait a full
    // round again.
    if (data.inkwells.empty() || data.count < 1) {
        return false;
    }
    const Stones targets = chooseTargets(data.inkwells.size() * static_cast<size_t>(data.count));
    if (targets.empty()) {
        return false;
    }
    for (GameStone* stone : targets) {
        GameCell* cell = data.cells.emplace_back(_field->getCell(stone->posX(), stone->posY()));
        StoneUtils::updateParams(stone, cell, {.inkLevel = 1});
        // Has to be read before addInkCount below, which switches the ink controller on. A start
        // at 1 leaves three counts until the ink climbs, a start at 0 leaves four.
        cell->inkCounter = _inkController->canExecute() ? 1 : 0;
    }
    _inkController->addInkCount(static_cast<int>(targets.size()));
    _timeline->addAction(make<BlockersUpdateBossHealthAction>(InkController::KEY, targets), 0);
    // Queued last, when the cells are filled in the order of the targets; the action finds the
    // inkwell of each cell from that order.
    _timeline->addAction(make<InkwellSpawnInkAction>(std::move(data)), TIPPING);
    return true;
}

/// Counts one more move for each free inkwell, and returns those whose turn it is to pour.
InkwellController::Stones InkwellController::advanceInkwells() {
    Stones pouring;
    for (GameStone* inkwell :
         _field->fieldTable()->selectStones(selectors::INKWELL_CAN_SPAWN, SelectType::ACTIVE_FIELD)) {
        // An inkwell that the notes do not allow is not counted up either, as the test comes
        // before the increment.
        if (_seenInkwells.allows(inkwell) && ++inkwell->inkwellCounter >= _builderDO->inkwellData.move) {
            inkwell->inkwellCounter = 0;
            pouring.push_back(inkwell);
        }
    }
    return pouring;
}

InkwellController::Stones InkwellController::chooseTargets(size_t maxCount) const {
    Stones candidates = _field->fieldTable()->selectStones(selectors::FOR_INKWELL, SelectType::ACTIVE_FIELD);
    std::erase_if(candidates, [this](const GameStone* stone) { return !_seenTargets.allows(stone); });

    Stones chosen;
    int priority = 0;
    for (const InkwellTier& tier : inkwellTiers()) {
        ++priority;
        for (GameStone* stone : candidates) {
            GameCell* cell = _field->getCell(stone->posX(), stone->posY());
            const bool isInTier = cell && std::ranges::any_of(tier, [&](auto accepts) { return accepts(cell, stone); });
            // Without the search in chosen, a stone that fits two tiers would be inked twice and
            // lose its better priority.
            if (isInTier && availableCheck(cell, stone) && std::ranges::find(chosen, stone) == chosen.end()) {
                stone->antiPriority = priority;
                chosen.push_back(stone);
            }
        }
        // Suppose 2 inkwells pour 3 each, so maxCount is 6. Tiers one and two give 5 stones, the
        // third adds 4 and makes 9. After shuffling and sorting by antiPriority, the cut to 6
        // keeps the first 5 and one random stone of the third tier. If a tier ends at exactly
        // maxCount, the next one is still gathered, but sorts behind and is cut off.
        if (chosen.size() > maxCount) {
            ArrayUtils::randomSort(chosen, *_random);
            quickSort(chosen, by(&GameStone::antiPriority));
            chosen.resize(maxCount);
            break;
        }
    }
    return chosen;
}

// Leaves out stones that are destroyed or waiting to explode, and cells that are in motion or have
// a parent cell in the motion controller.
bool InkwellController::availableCheck(GameCell* cell, const GameStone* stone) const {
    return !stone->getInfo().isDestroyed() && !stone->isDelayedExplosion() && !cell->motionData &&
           !_motionController->cellParent(cell);
}

}  // namespace game::match3
