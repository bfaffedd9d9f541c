/*
 * Counts the player's moves in the level's counter and, when a throw falls due, turns random
 * stones of the board into blockers. setup() has to run first, since it supplies the settings, the
 * blocker and the goal's counter that the later steps read. From then on cycleEnded() decides
 * after a move whether the boss prepares, throws or gives up, and resetSpawn() weighs the damage
 * dealt since the preparation. A throw takes its targets from findCandidates(), and
 * spawnBlockers() changes them on the board at once, while the timeline shows it later. The count,
 * _lastPercents and _waitFreeStones carry the state from one move to the next.
 */
#include "match3/ai/BossFightSpawnBlockers.h"

#include <algorithm>

#include "match3/ai/BlockersUpdateBossHealthAction.h"
#include "match3/ai/BossFightController.h"
#include "match3/ai/BossViewActions.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/RandomGenerator.h"
#include "match3/board/StoneCounter.h"
#include "match3/goals/BossSettings.h"
#include "match3/levels/LevelsSettings.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/SandController.h"
#include "match3/mechanics/StoneUtils.h"
#include "match3/mechanics/WaterController.h"
#include "match3/mechanics/ink/InkController.h"
#include "match3/mechanics/ink/InkwellController.h"
#include "match3/mechanics/poster/PosterController.h"
#include "match3/timeline/GameTimeline.h"
#include "platform/base/Numbers.h"
#include "platform/events/EventDispatcher.h"
#include "platform/util/ArrayUtils.h"

namespace game::match3 {

namespace {

/// Counts the player's moves since the boss last threw blockers or gave up a throw.
constexpr std::string_view SPAWN_COUNT_KEY = "boss_spawn_count";
/// Seconds between the start of the boss's throwing animation and the throw.
constexpr float THROW_DELAY = 0.4f;

}  // namespace

const ClassInfo& BossFightSpawnBlockers::info() {
    static const ClassInfo info = ClassInfo::of<BossFightSpawnBlockers, Object>("match3.ai.BossFightSpawnBlockers")
                                      .inject(&BossFightSpawnBlockers::_field)
                                      .inject(&BossFightSpawnBlockers::_counter)
                                      .inject(&BossFightSpawnBlockers::_posterController)
                                      .inject(&BossFightSpawnBlockers::_ed)
                                      .inject(&BossFightSpawnBlockers::_timeline)
                                      .inject(&BossFightSpawnBlockers::_settings, "", ClassInfo::Need::Optional)
                                      .inject(&BossFightSpawnBlockers::_random)
                                      .inject(&BossFightSpawnBlockers::_bossFightController)
                                      .inject(&BossFightSpawnBlockers::_lCController)
                                      .inject(&BossFightSpawnBlockers::_stoneCounter)
                                      .inject(&BossFightSpawnBlockers::_sandController)
                                      .inject(&BossFightSpawnBlockers::_inkController)
                                      .inject(&BossFightSpawnBlockers::_inkwellController)
                                      .inject(&BossFightSpawnBlockers::_waterController);
    return info;
}

// The goal must carry bossSettings, which is dereferenced at once. Only a raw pointer to it is
// kept, so the settings must outlive the throws.
void BossFightSpawnBlockers::setup(const LevelRequirement& boss) {
    _bossSettings = boss.bossSettings.get();
    _counterKey = boss.getType();
    _needCount = boss.getCount();
    _blockerData = BossBlockerData::findDataById(_bossSettings->idSpawn);
    // A moveSpawn of 0 has to switch the throws off here, because cycleEnded() and resetSpawn()
    // take the count modulo it.
    _canExecute = _blockerData && _bossSettings->moveSpawn > 0;
    _ed->addEventListener(M3GameEvent::APPLY_BOOSTER, {this, &BossFightSpawnBlockers::applyBoosterHandler});
}

void BossFightSpawnBlockers::play(const Ref<StateDescription>& state) {
    _ed->dispatchEvent(HeroEvent(HeroEvent::PLAY, state));
}

// When he throws.

CycleEndMechanicResult BossFightSpawnBlockers::internalExecuteCycleEndMechanic() {
    cycleEnded();
    return CycleEndMechanicResult::NONE;
}

// With moveSpawn 3, a count of 1 does nothing, 2 makes him take the blocker in hand, and 3 gives
// phase 0 and the throw, which sets the count back to 0. With moveSpawn 1 the phase is always 0,
// so he prepares and throws in the same call.
void BossFightSpawnBlockers::cycleEnded() {
    if (_field->isLevelEnd() == LevelStatus::WON) {
        play(HeroState::ABORT_SPAWN_BLOCKER);
        return;
    }
    _counter->addCounterValue(SPAWN_COUNT_KEY, 1);
    // The count must be raised before this check, because only then does a throw that is due at
    // this move show as phase 0.
    const bool isAborted = resetSpawn(false);
    if (std::exchange(_applyBooster, false)) {
        // A cycle with a booster doesn't count as a move: a count raised from 2 to 3 goes back to
        // 2, and nothing is prepared or thrown. If the throw was given up, the count is 0 already
        // and nothing may be taken off.
        _counter->decrementCounterValue(SPAWN_COUNT_KEY, isAborted ? 0 : 1);
        return;
    }
    if (isAborted) {
        return;
    }
    const int phase = _counter->getValue(SPAWN_COUNT_KEY) % _bossSettings->moveSpawn;
    if (phase == _bossSettings->moveSpawn - 1 && !_waitFreeStones) {
        // Storing the progress here makes resetSpawn() measure only the damage dealt after he took
        // the blocker in hand.
        _lastPercents = progressPercent();
        play(HeroState::PREPARE_SPAWN_BLOCKER);
    }
    if (phase == 0 || _waitFreeStones) {
        throwBlockers();
    }
}

// A counter of 30 with 120 needed gives 0.25, so 25 percent. The cast matters, since a division of
// whole numbers would stay 0 until the goal is reached. A needed count of 0 gives 0 percent
// instead of a division by zero.
int BossFightSpawnBlockers::progressPercent() const {
    return _needCount > 0 ? toInt(static_cast<double>(_counter->getValue(_counterKey)) / _needCount * 100) : 0;
}

/// Makes the boss give up a throw that is due, if the player has dealt enough damage since the last check. Returns
/// whether he did.
bool BossFightSpawnBlockers::resetSpawn(bool cameraChanged) {
    const int phase = _counter->getValue(SPAWN_COUNT_KEY) % _bossSettings->moveSpawn;
    const int percent = progressPercent();
    // With percentSpawn 10 and 25 percent stored, he gives up from 35 percent on. Phase 1 is
    // accepted only when the camera has changed.
    if (percent - _lastPercents < _bossSettings->percentSpawn || !(phase == 0 || (phase == 1 && cameraChanged))) {
        return false;
    }
    // The next throw is a full moveSpawn moves away again, and a throw that was waiting for free
    // stones is forgotten as well.
    _counter->setCounterValue(SPAWN_COUNT_KEY, 0);
    play(HeroState::ABORT_SPAWN_BLOCKER);
    _lastPercents = percent;
    _waitFreeStones = false;
    return true;
}

void BossFightSpawnBlockers::cameraWasChanged() {
    if (_canExecute) {
        resetSpawn(true);
    }
    CycleStartEndMechanicBase::cameraWasChanged();
}

// At what he throws.

/// Bonuses are only chosen as targets if there are too few plain stones.
void BossFightSpawnBlockers::throwBlockers() {
    std::vector<GameStone*> plain;
    std::vector<GameStone*> bonuses;
    for (GameStone* stone : findCandidates()) {
        (stone->effect() == StoneEffect::NONE ? plain : bonuses).push_back(stone);
    }
    std::vector<GameStone*> targets;
    for (const std::vector<GameStone*>* stones : {&plain, &bonuses}) {
        // The number is worked out anew for each group. With countSpawn 4 and three plain stones
        // all taken, the bonuses are asked for one more.
        const int missing = _bossSettings->countSpawn - static_cast<int>(targets.size());
        ArrayUtils::fillRandomVec(*stones, targets, missing, *_random);
    }
    // Fewer targets than countSpawn are enough for a throw; only none at all postpones it. The
    // count is then left as it is, and the flag makes cycleEnded() try again whatever the phase.
    _waitFreeStones = targets.empty();
    if (_waitFreeStones) {
        return;
    }
    _counter->setCounterValue(SPAWN_COUNT_KEY, 0);
    if (_settings && _settings->showMarkForCell) {
        _timeline->show(HighlightSpawnTargetCellAction{targets});
    }
    spawnBlockers(targets);
    _timeline->addAction(make<BlockersUpdateBossHealthAction>(std::string(_blockerData->typeFill), targets), 0);
}

// The selectors are tried in order, and the first that still has stones after the filter decides
// alone; results aren't merged. The list is empty if none of them leaves a stone.
std::vector<GameStone*> BossFightSpawnBlockers::findCandidates() const {
    std::vector<GameStone*> stones;
    for (const StoneSelector& selector : _blockerData->selectors) {
        stones = _field->fieldTable()->selectStones(selector, SelectType::ACTIVE_FIELD);
        std::erase_if(stones, [this](const GameStone* stone) {
            // A blocker that changes the stone itself would take away a piece that an active task
            // needs, so those stones are spared for such blockers only.
            return stone->lockCombination || (_blockerData->changeStone() && checkGoal(*stone));
        });
        if (!stones.empty()) {
            break;
        }
    }
    return stones;
}

bool BossFightSpawnBlockers::checkGoal(const GameStone& stone) const {
    return stone.countsAs() != StoneType::EMPTY_COLUMN &&
           std::ranges::any_of(_bossFightController->active(), [&](const BossFightData& task) {
               return _lCController->isGoalTyped(*task.requirement, stone, true, false);
           });
}

// The throw.

void BossFightSpawnBlockers::spawnBlockers(const std::vector<GameStone*>& stones) {
    for (GameStone* stone : stones) {
        // The stone is taken out of the count as what it was and put back as what it has become,
        // so the change of its parameters must stay between the two calls.
        _stoneCounter->decreaseStoneCounter(stone);
        StoneUtils::updateParams(stone, _field->getCell(stone->posX(), stone->posY()), _blockerData->params);
        _stoneCounter->increaseStoneCounter(stone);
        updateManagers(stone);
        _field->mirrorUpdateStone(stone, false);
    }
    // These totals are refreshed once for the whole throw, after the last stone has changed.
    updateBlockerCount();
    play(HeroState::SPAWN_BLOCKER);
    _timeline->show(ShowEffectToStoneFromBossAction{stones}, THROW_DELAY);
}

// The work needed for each single stone. Kinds not named here need none, though
// updateBlockerCount() may still handle them; "destroySand" appears in both.
void BossFightSpawnBlockers::updateManagers(GameStone* stone) {
    const std::string_view kind = _blockerData->typeFill;
    if (kind == "ice") {
        _posterController->spawnBlockerToCell(_field->getCell(stone->posX(), stone->posY()));
    } else if (kind == "destroySand" || kind == "flower_levels") {
        _field->updateMechanics(stone, _bossSettings->flowerRandom);
    }
}

void BossFightSpawnBlockers::updateBlockerCount() {
    const std::string_view kind = _blockerData->typeFill;
    if (kind == "destroySand") {
        _sandController->updateSandCount(true, false);
    } else if (kind == "ink_element") {
        _inkController->updateInkElementsCount(false);
    } else if (kind == "inkwell") {
        _inkwellController->updateInkwellCount(true);
    } else if (kind == "water") {
        _waterController->updateWaterCount(true, false);
    }
}

}  // namespace game::match3
