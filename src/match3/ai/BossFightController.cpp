/*
 * Runs a fight in which finished pieces of the active goals, here called tasks, damage a boss.
 * updateDamage() compares the level's counter with a snapshot, credits the pieces to a counter of
 * the boss's own and adds the damage to the level's counter under the boss goal's type. At a
 * cycle's end, countdowns advance, finished tasks are replaced, and updateActive() settles which
 * task is open to damage. _active and _complete share their goals with LevelCompleteController,
 * and tasks are told apart by address, so a copy of the state has to be mapped to its own goals.
 */
#include "match3/ai/BossFightController.h"

#include <algorithm>

#include "match3/ai/BossFightSpawnBlockers.h"
#include "match3/ai/HeroState.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/board/RandomGenerator.h"
#include "match3/goals/BossSettings.h"
#include "match3/goals/RequirementCheckers.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/mirror/UpdateMirrorStonesAction.h"
#include "match3/timeline/GameTimeline.h"
#include "platform/base/Numbers.h"
#include "platform/events/EventDispatcher.h"
#include "platform/util/ArrayUtils.h"

namespace game::match3 {

namespace {

/// The largest count of a task that can be finished; a larger one stands for an endless goal.
constexpr int LARGEST_TASK = 9998;

/// Whether a counter belongs to pieces that spread by themselves. It may count those on the board, or those destroyed.
bool isSpreadingElements(std::string_view key) {
    constexpr std::string_view KEYS[] = {"water",         "destroySand",         "ink_element",
                                         "water_destroy", "destroySand_destroy", "ink_element_destroy"};
    return std::ranges::find(KEYS, key) != std::end(KEYS);
}

bool equalsRequirement(const LevelRequirement& a, const LevelRequirement& b) {
    // The count is left out on purpose of the match: two goals for the same pieces are equal even
    // if they ask for different amounts.
    return a.getType() == b.getType() && a.getSubType() == b.getSubType() && a.getStone() == b.getStone();
}

}  // namespace

const ClassInfo& BossFightController::info() {
    static const ClassInfo info = ClassInfo::of<BossFightController, Object>("match3.ai.BossFightController")
                                      .inject(&BossFightController::_ed)
                                      .inject(&BossFightController::_lCController)
                                      .inject(&BossFightController::_checkers)
                                      .inject(&BossFightController::_counter)
                                      .inject(&BossFightController::_spawner)
                                      .inject(&BossFightController::_random)
                                      .inject(&BossFightController::_timeLine)
                                      .postConstruct(&BossFightController::init);
    return info;
}

void BossFightController::init() {
    LevelRequirement* boss =
        LevelCompleteController::findRequirementByType(_lCController->requirements(), "boss_fight");
    // When this is false, _boss stays null, and updateDamage() and applyFrom() do nothing.
    setCanExecute(boss && boss->bossSettings);
    if (!canExecute()) {
        return;
    }
    _boss = boss;
    _bossSettings = boss->bossSettings;
    _bossCounter = make<LevelCounter>();
    _copyCounter = _counter->copy();
    _spawner->setup(*_boss);
    // Has to come before addTasks(), whose isComplete() asks this controller about the goals.
    _lCController->setGoalCounter(_bossCounter.get());
    addTasks(_bossSettings->maxActiveTacks);
    updateActive();
}

void BossFightController::applyFrom(const BossFightController& live) {
    if (!_boss || !live._boss) {
        return;
    }
    const auto own = [&](const Ref<LevelRequirement>& task) {
        const LevelRequirements& goals = live._lCController->requirements();
        // Finds the goal with the same place in this level's list, so both lists must have the
        // same order. A task that isn't in the live list makes at() throw.
        return _lCController->requirements().at(static_cast<size_t>(std::ranges::find(goals, task) - goals.begin()));
    };
    _bossCounter->applyCopy(*live._bossCounter, false);
    _copyCounter->applyCopy(*live._copyCounter, false);
    _active = live._active;
    for (BossFightData& task : _active) {
        // The copied entries still point to the live level's goals. Left so, the comparisons by
        // address in dealDamage() and wasFinished() would fail here.
        task.requirement = own(task.requirement);
    }
    _complete = live._complete;
    std::ranges::transform(_complete, _complete.begin(), own);
}

// Tasks.

LevelRequirements BossFightController::activeRequirements() const {
    LevelRequirements tasks;
    std::ranges::transform(_active, std::back_inserter(tasks), &BossFightData::requirement);
    return tasks;
}

bool BossFightController::isRequirementActive(const LevelRequirement& goal) const {
    return std::ranges::any_of(_active, [&](const BossFightData& task) { return task.requirement->isSame(goal); });
}

bool BossFightController::isComplete(const LevelRequirement& task) const {
    // A goal for 9999 pieces or more stays unfinished, whatever has been collected.
    return task.count <= LARGEST_TASK && _lCController->isRequirementComplete(task);
}

bool BossFightController::wasFinished(const LevelRequirement& task) const {
    return std::ranges::find(_complete, &task, &Ref<LevelRequirement>::get) != _complete.end();
}

/// Activates up to `count` of the goals that deal damage, in the order of their queue numbers. No two active tasks ask
/// for the same pieces.
void BossFightController::addTasks(int count) {
    LevelRequirements taken = activeRequirements();
    LevelRequirements candidates;
    for (const Ref<LevelRequirement>& goal : _lCController->requirements()) {
        const auto isEqual = [&](const Ref<LevelRequirement>& other) { return equalsRequirement(*goal, *other); };
        // As taken grows with each pick, it also bars equal goals within this pass. Of two equal
        // ones the first in the level's list wins, even if the other has the lower queue number,
        // because sorting comes later.
        if (goal->damage >= 1 && !wasFinished(*goal) && !isComplete(*goal) && std::ranges::none_of(taken, isEqual)) {
            taken.push_back(goal);
            candidates.push_back(goal);
        }
    }
    quickSort(candidates, by(&LevelRequirement::queue));
    // A negative count becomes 0, and a count above the number of candidates takes them all.
    candidates.resize(std::min(candidates.size(), static_cast<size_t>(std::max(count, 0))));
    for (const Ref<LevelRequirement>& task : candidates) {
        _active.push_back({task});
    }
}

CycleEndMechanicResult BossFightController::internalExecuteCycleEndMechanic() {
    for (BossFightData& task : _active) {
        // A countdown of 0 isn't running. The step from 1 to 0 marks the task as due, which
        // reorder() acts on.
        if (task.movesToActive > 0 && --task.movesToActive == 0) {
            task.decrementComplete = true;
        }
    }
    int finished = 0;
    // Walks over a copy, because finishTask() erases from _active.
    for (const Ref<LevelRequirement>& task : activeRequirements()) {
        if (isComplete(*task)) {
            finishTask(task);
            ++finished;
        }
    }
    // Follows the loop, so the counters of finished tasks are already reset and a later goal for
    // the same pieces isn't taken for complete.
    addTasks(finished);
    updateActive();
    if (finished > 0) {
        _timeLine->addAction(make<UpdateMirrorStonesAction>(), 0);
    }
    _ed->dispatchEvent(events::Event(M3GameEvent::BOSS_FIGHT_UPDATE));
    return CycleEndMechanicResult::NONE;
}

/// Resets the counters of the finished task, so that a later task for the same pieces begins at 0.
void BossFightController::finishTask(const Ref<LevelRequirement>& task) {
    _complete.push_back(task);
    std::erase_if(_active, [&](const BossFightData& each) { return each.requirement == task; });
    for (const auto& [key, value] : _bossCounter->values()) {
        if (_checkers->goalCounterKey(*task, key)) {
            _bossCounter->setCounterValue(key, 0);
        }
    }
}

// Whose turn it is among the tasks.

BossFightData* BossFightController::findCurrentActive() {
    // Passes over a task that has just come due, so that reorder() finds the one to be relieved
    // and not its successor.
    const auto found = std::ranges::find_if(
        _active, [](const BossFightData& task) { return task.availableDamage() && !task.decrementComplete; });
    return found != _active.end() ? &*found : nullptr;
}

void BossFightController::updateActive() {
    const std::string& type = _bossSettings->typeChangeRequirement;
    if (type == "random" || type == "cycle") {
        reorder(type == "random");
    }
    if (!_active.empty() && !findCurrentActive()) {
        // Without an open task no piece could do damage, so the one with the shortest countdown
        // opens at once: of 4 and 2, the second. Clearing needUpdateMoves keeps the next reorder()
        // from giving it a new countdown.
        BossFightData& next = *std::ranges::min_element(_active, {}, &BossFightData::movesToActive);
        next.movesToActive = 0;
        next.needUpdateMoves = false;
    }
}

/// Puts the task whose countdown has run out first, and the one that was current last. Then gives the tasks that need a
/// countdown one that depends on their place.
void BossFightController::reorder(bool byChance) {
    const auto found = std::ranges::find_if(_active, &BossFightData::decrementComplete);
    BossFightData* due = found != _active.end() ? &*found : nullptr;
    // Must be looked up before the due mark is cleared below, or the due task itself could be
    // found. With no task due, the current one isn't relieved.
    BossFightData* relieved = due ? findCurrentActive() : nullptr;

    std::vector<BossFightData*> order;
    for (BossFightData& task : _active) {
        if (&task != due && &task != relieved) {
            order.push_back(&task);
        }
    }
    if (byChance) {
        ArrayUtils::randomSort(order, *_random);
    } else {
        quickSort(order, by([](const BossFightData* task) { return task->requirement->queue; }));
    }
    if (due) {
        due->decrementComplete = false;
        order.insert(order.begin(), due);
    }
    if (relieved) {
        relieved->needUpdateMoves = true;
        order.push_back(relieved);
    }
    const double turn = std::max(_bossSettings->movesToChangeRequirement, 0);
    for (size_t place = 0; place < order.size(); ++place) {
        if (std::exchange(order[place]->needUpdateMoves, false)) {
            // With 5 moves per turn, places 0, 1 and 2 get countdowns of 0, 5 and 10. Tasks that
            // didn't ask for an update keep theirs.
            order[place]->movesToActive = toInt(static_cast<double>(place) * turn);
        }
    }
}

// Damage.

void BossFightController::updateDamage() {
    if (!_boss) {
        return;
    }
    const Ref<LevelCounter> changes = _counter->difference(*_copyCounter);
    for (const auto& [key, change] : changes->values()) {
        // Comes before the boss's counter is set to the absolute value below. In the other order,
        // the new pieces would be added on top of a value that already holds them.
        dealDamage(key, change);
        if (isSpreadingElements(key)) {
            _bossCounter->setCounterValue(key, _counter->getValue(key));
        }
    }
    changeBossState();
    // Taken last, because dealDamage() writes the damage into _counter, and that must not appear
    // as a change next time.
    _copyCounter->applyCopy(*_counter, false);
}

/// The first unfinished goal that counts pieces by this key.
const LevelRequirement* BossFightController::goalCounterKey(std::string_view key) const {
    for (const Ref<LevelRequirement>& goal : _lCController->requirements()) {
        // Passing over finished goals lets a later goal for the same pieces receive them.
        if (!wasFinished(*goal) && _checkers->goalCounterKey(*goal, key)) {
            return goal.get();
        }
    }
    return nullptr;
}

void BossFightController::dealDamage(std::string_view key, int pieces) {
    const LevelRequirement* task = goalCounterKey(key);
    const auto isAvailable = [task](const BossFightData& each) {
        return each.requirement.get() == task && each.availableDamage();
    };
    // Also catches a key without a goal: task is null then and equals no active requirement, so
    // the loop below can rely on it.
    if (std::ranges::none_of(_active, isAvailable)) {
        return;
    }
    // Goes piece by piece to stop at the goal: a task for 10 that stands at 8 takes two of five
    // pieces, and with a damage of 3 the boss loses 6. A negative change runs no step.
    for (int piece = 0; piece < pieces; ++piece) {
        // A spreading task goes on past completion while its own key stands below the goal's
        // count.
        if (isComplete(*task) && !(isSpreadingElements(key) && _bossCounter->getValue(key) < task->getCount())) {
            return;
        }
        _bossCounter->addCounterValue(key, 1);
        _counter->setCounterValue(_boss->getType(),
                                  toInt(static_cast<double>(_counter->getValue(_boss->getType())) + task->damage));
    }
}

/// The boss changes his look after each third of the damage. A single hit may reach both changes.
void BossFightController::changeBossState() {
    const double third = _boss->getCount() / 3.0;
    // With a count of 100, stage 1 ends at 34 damage and stage 2 at 67. At stage 3 the loop has
    // nothing left to do.
    while (_bossStage < 3 && _counter->getValue(_boss->getType()) >= third * _bossStage) {
        ++_bossStage;
        _ed->dispatchEvent(
            HeroEvent(HeroEvent::PLAY, _bossStage == 2 ? HeroState::CHANGE_STAGE_12 : HeroState::CHANGE_STAGE_23));
    }
}

}  // namespace game::match3
