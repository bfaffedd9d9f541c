/*
 * Spreads sand at the end of a cycle unless sand was hit, and keeps the sand counter in step with
 * the board. update collects hits into one flag, which the cycle's start clears and its end reads.
 * If the flag is unset, fillSand draws one stone from the neighbours of idle sand and gives it a
 * sand level; either way, the stones under sand are then counted again.
 */
#include "match3/mechanics/SandController.h"

#include "match3/ai/BlockersUpdateBossHealthAction.h"
#include "match3/ai/BossFightController.h"
#include "match3/board/ColumnData.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/RandomGenerator.h"
#include "match3/explosions/ConcreteEffect.h"
#include "match3/explosions/Explosion.h"
#include "match3/generation/blockerSelectors.h"
#include "match3/timeline/BossDamageAction.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"

namespace game::match3 {

namespace {

constexpr const char* SAND_KEY = "destroySand";

bool canSandCoverCell(GameCell* cell) {
    // A mirror cell takes sand only where it has ice or a puddle; a broken part of a column takes
    // none.
    return (!cell->mirror || cell->hasIce() || cell->hasPuddle()) && !isBrokenPartOfColumn(cell);
}

bool canSandCoverStone(const GameStone* stone) {
    using T = StoneType;
    static const StoneTypeSet unfit{T::EMPTY, T::FISH,   T::WATER,     T::PLATE, T::LOCK,
                                    T::HORN,  T::MOTION, T::EMPTY_NET, T::GHOST};
    const T* kind = stone->countsAs();
    // Two kinds are let through a rule that stops others: an empty column needs no level of 1, and
    // a swipe stone may be indestructible.
    return (stone->getLevel() >= 1 || kind == T::EMPTY_COLUMN) && !stone->lockCombination && stone->notBlocked() &&
           (!stone->isIndestructible() || kind == T::SWIPE) && !unfit.contains(kind) && !kind->rune;
}

}  // namespace

const ClassInfo& SandController::info() {
    static const ClassInfo info = ClassInfo::of<SandController, Object>("match3.mechanics.SandController")
                                      .inject(&SandController::_field)
                                      .inject(&SandController::_timeline)
                                      .inject(&SandController::_counter)
                                      .inject(&SandController::_bossFightController)
                                      .inject(&SandController::_random);
    return info;
}

void SandController::executeCycleStartMechanic() {
    CycleStartEndMechanicBase::executeCycleStartMechanic();
    _sandDestroyed = false;
}

void SandController::update(Explosion* explosion) {
    const GameStone* stone = explosion->stone();
    // Once set, the flag survives later hits on other stones. A hit on sand under a net doesn't
    // count by itself, because the net takes it; sandExploded counts in any case.
    _sandDestroyed =
        _sandDestroyed || explosion->sandExploded || (stone->isSand() && !stone->isNet() && !explosion->netExploded);
}

void SandController::updateSandCount(bool force, bool onInitialise) {
    const int before = _counter->getValue(SAND_KEY);
    // A level without sand pays for no search of the board at each cycle end.
    if (!force && before == 0) {
        return;
    }
    const int count = static_cast<int>(_field->fieldTable()->selectStones(selectors::SAND).size());
    // Set before the returns below, so that it follows the count when this falls or stays the same
    // too.
    _canExecute = count > 0;
    if (count != before) {
        _counter->setCounterValue(SAND_KEY, count);
    }
    // Only growth goes further: from 5 to 3 the counter is set and nothing else happens, while
    // from 4 to 5 the boss is dealt with as well.
    if (count <= before) {
        return;
    }
    if (_bossFightController->isBossLevel()) {
        _bossFightController->bossCounter()->setCounterValue(SAND_KEY, count);
    }
    if (!onInitialise) {
        _timeline->addAction(make<BossDamageAction>(nullptr), 0);
    }
    if (before > 0) {
        _timeline->show(UpdateCounterAction{SAND_KEY, 1});
    }
}

CycleEndMechanicResult SandController::internalExecuteCycleEndMechanic() {
    // Reads and clears the flag in one step, so a hit holds back the sand at one cycle end only.
    if (!std::exchange(_sandDestroyed, false)) {
        fillSand();
    }
    // Comes after fillSand, so that the new sand is in the count.
    updateSandCount(false, false);
    return CycleEndMechanicResult::NONE;
}

void SandController::fillSand() {
    const std::vector<FillStone> candidates = selectPotentialStonesForFill();
    if (candidates.empty()) {
        return;
    }
    // Duplicates act as weights: in the list A, A, B, the indexes 0 and 1 both pick A. The list
    // can't be empty here.
    const auto [stone, level] = candidates[static_cast<size_t>(_random->nextInt(static_cast<int>(candidates.size())))];
    // The sand takes the level of the neighbour it spread from, which each candidate carries
    // along.
    stone->sandLevel = level;
    _timeline->show(PlayConcrateEffectAction{ConcreteEffect::SAND_CREATE, stone->posX(), stone->posY(), level});
    _timeline->addAction(make<BlockersUpdateBossHealthAction>(SAND_KEY, std::vector{stone}), 0);
}

/// Stones that sand can spread to. A stone beside several sand stones is in the list several times, which makes it more
/// likely.
std::vector<FillStone> SandController::selectPotentialStonesForFill() const {
    std::vector<FillStone> candidates;
    std::vector<GameCell*> around;
    for (const GameStone* sand :
         _field->fieldTable()->selectStones(selectors::SAND_ACTIVE_IDLE, SelectType::ACTIVE_FIELD)) {
        // The vector is shared by all turns of the loop, so the neighbours of the previous sand
        // stone are removed first.
        around.clear();
        _field->selectCellsAround(sand, around);
        for (GameCell* cell : around) {
            GameStone* stone = _field->getStone(cell->posX(), cell->posY());
            if (stone && canSandCoverCell(cell) && canSandCoverStone(stone)) {
                candidates.push_back({stone, sand->sandLevel});
            }
        }
    }
    return candidates;
}

}  // namespace game::match3
