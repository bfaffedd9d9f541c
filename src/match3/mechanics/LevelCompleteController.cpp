/*
 * Turns the state of the goals into a level status and ends the level on it. While explosions run,
 * execute asks getStatus and, once the level is decided, closes the field and raises
 * _executeCycleEnd; executeCycleEndMechanic consumes that flag when the cascade is over and queues
 * the bonus game or the end. checkRequirementComplete remembers met goals per counter in
 * _checkerComplete, which getCount and getMissed read, whereas isRequirementComplete and the
 * isGoal queries ask the checkers afresh.
 */
#include "match3/mechanics/LevelCompleteController.h"

#include <algorithm>
#include <utility>

#include "match3/ai/BossAIController.h"
#include "match3/ai/BossFightController.h"
#include "match3/board/BoardEvents.h"
#include "match3/board/CellColor.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/QuestEvent.h"
#include "match3/generation/GeneratorContainer.h"
#include "match3/generation/blockerSelectors.h"
#include "match3/goals/BossSettings.h"
#include "match3/goals/RequirementCheckers.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/chest/ChestController.h"
#include "match3/mechanics/mirror/UpdateMirrorStonesAction.h"
#include "match3/statistics/CategoryLevels.h"
#include "match3/timeline/BonusGameAction.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameEndAction.h"
#include "match3/timeline/GameTimeline.h"

namespace game::match3 {

namespace {

bool isNamed(const std::optional<std::string>& name, std::string_view text) {
    return name && *name == text;
}

/// Whether reaching the goal doesn't end the level before the moves are used up.
bool isBlocking(const LevelRequirement& goal) {
    return goal.getType() == "scores";
}

// One word may hit the type, the subtype, the stone or an effect's name: "ink_element" finds a
// goal by its type, "destroyNet" a blocker goal by its subtype.
bool isEqualsRequirements(const LevelRequirement& goal, std::string_view type) {
    return goal.getType() == type || isNamed(goal.getSubType(), type) || isNamed(goal.getStone(), type) ||
           (goal.effects && std::ranges::find(*goal.effects, type, &StoneEffect::name) != goal.effects->end());
}

LevelRequirement* findEqual(const LevelRequirements& list, std::string_view type) {
    const auto found = std::ranges::find_if(list, [&](const auto& goal) { return isEqualsRequirements(*goal, type); });
    return found != list.end() ? found->get() : nullptr;
}

/// The keys under which a goal can be looked up, named after what it asks for.
std::vector<std::string> keysOf(const LevelRequirement& goal) {
    const std::string& type = goal.getType();
    if (type == "rune" || type == "stone") {
        return {goal.getStone().value_or("")};
    }
    for (const char* ownKey : {"water", "ink_element", "puddle", "ice", "fish", "mark", "column", "flower_levels"}) {
        if (type == ownKey) {
            return {type};
        }
    }
    const std::string subType = goal.getSubType().value_or("");
    if (type == "blocker") {
        // A blocker goal with another subtype gets no key and thus no entry from getStoneCheckers.
        const bool isKnown = subType == "destroyAmber" || subType == "destroyNet" || subType == "destroySand";
        return isKnown ? std::vector{subType} : std::vector<std::string>{};
    }
    if (type == "motion_stone") {
        return {subType};
    }
    if (type == "milk") {
        return {"milk", subType};
    }
    std::vector<std::string> keys;
    if (type == "bonus" && goal.effects) {
        for (const StoneEffect* effect : *goal.effects) {
            keys.emplace_back(effect->name);
        }
    }
    return keys;
}

}  // namespace

// The repository is the one optional dependency, which is why win tests it for null.
const ClassInfo& LevelCompleteController::info() {
    static const ClassInfo info =
        ClassInfo::of<LevelCompleteController, Object>("match3.mechanics.LevelCompleteController")
            .inject(&LevelCompleteController::_builderDO)
            .inject(&LevelCompleteController::_field)
            .inject(&LevelCompleteController::_levelCounter)
            .inject(&LevelCompleteController::_requirementCheckers)
            .inject(&LevelCompleteController::_timeline)
            .inject(&LevelCompleteController::_statistics)
            .inject(&LevelCompleteController::_repository, "M3Repository", ClassInfo::Need::Optional)
            .inject(&LevelCompleteController::_bossAIController)
            .inject(&LevelCompleteController::_chestController)
            .inject(&LevelCompleteController::_generator)
            .inject(&LevelCompleteController::_bossFightController)
            .postConstruct(&LevelCompleteController::initialize);
    return info;
}

void LevelCompleteController::initialize() {
    for (const Ref<LevelRequirement>& goal : requirements()) {
        goal->addCountReset();
    }
    _stoneCheckers = getStoneCheckers(requirements());
    // Until setGoalCounter chooses another, goals are judged on the level's counter;
    // isRequirementComplete dereferences this pointer.
    _goalCounter = _levelCounter;
}

const LevelRequirements& LevelCompleteController::requirements() const {
    return _builderDO->requirements;
}

// The limit itself is already too many: with has_moves 20, a move_count of 19 gives true and 20
// gives false.
bool LevelCompleteController::hasMovesLeft() const {
    return _levelCounter->getValue("has_moves") > _levelCounter->getValue("move_count");
}

/// Whether the goal must be reached to win. The limit of moves is no such goal, and that of a boss who plays is checked
/// separately.
bool LevelCompleteController::isRequirementPrimary(const LevelRequirement& goal) const {
    return goal.getType() != "boss_ai" && !(goal.getType() == "moves" && _levelCounter->mode == "modeMoves");
}

/// Whether the level is lost because no cell has the player's colour.
bool LevelCompleteController::isLostByCellColors(const LevelRequirement& goal) const {
    // At least one dark cell is needed: dark 3 and light 0 loses, dark 0 and light 0 doesn't.
    return goal.getType() == "cell_color" && !_bossAIController->isBossLevel() &&
           _levelCounter->getValue(CellColor::DARKNESS->nameColor) >= 1 &&
           _levelCounter->getValue(CellColor::LIGHT->nameColor) == 0;
}

// Not a pure query: it writes to _statistics, and through checkRequirementComplete it may record
// goals and queue actions. The order of the returns is the precedence: lock, waited chest, win,
// loss, the boss's win, no possible move.
LevelStatus LevelCompleteController::getStatus() {
    if (_lockedForCycle) {
        return LevelStatus::PLAYING;
    }
    bool isLost = !hasMovesLeft();
    bool isWon = true;
    bool isBossBeaten = false;
    bool waitsForScores = false;
    const LevelRequirement* bossAI = nullptr;
    // Runs through every goal without an early exit, because checkRequirementComplete has to
    // record each one that is met.
    for (const Ref<LevelRequirement>& goal : requirements()) {
        const bool isMet = checkRequirementComplete(*goal, *_levelCounter, false);
        isWon = isWon && (isMet || !isRequirementPrimary(*goal));
        waitsForScores = waitsForScores || (isMet && isBlocking(*goal));
        isBossBeaten = isBossBeaten || (isMet && goal->getType() == "boss_fight");
        isLost = isLost || isLostByCellColors(*goal);
        if (goal->getType() == "boss_ai") {
            bossAI = goal.get();
        }
    }

    _statistics->progress = getProgress();
    _statistics->isBossAI = bossAI != nullptr;
    _statistics->bossAIProgress = bossAI ? getRequirementProgress(*bossAI) : 0;

    if (_chestController->isWaitedChest()) {
        return LevelStatus::CHEST_PENDING;
    }
    // A beaten boss wins without the other goals. A met score goal holds the win back while moves
    // remain: with all goals met and 5 moves left the level goes on, with 0 left it is won. This
    // has to precede the test for a loss, or goals reached on the last move would lose.
    if ((isWon || isBossBeaten) && (isLost || !waitsForScores)) {
        return LevelStatus::WON;
    }
    if (isLost) {
        return LevelStatus::LOST;
    }
    if (bossAI && _requirementCheckers->hasBossWon(*bossAI)) {
        return _requirementCheckers->mayContinue(*bossAI) ? LevelStatus::LOST : LevelStatus::BOSS_WON;
    }
    return _levelCounter->noAvailableMoves ? LevelStatus::NO_POSSIBLE_MOVE : LevelStatus::PLAYING;
}

double LevelCompleteController::getProgress() const {
    const LevelRequirement* boss = nullptr;
    double sum = 0;
    int count = 0;
    for (const Ref<LevelRequirement>& goal : requirements()) {
        if (goal->getType() == "boss_fight" || (boss && goal->getType() == "boss_ai")) {
            boss = goal.get();
        }
        if (isRequirementPrimary(*goal)) {
            sum += getRequirementProgress(*goal);
            ++count;
        }
    }
    // Without a boss, primary goals weigh the same whatever their size: 0.5 and 1 give 0.75. No
    // primary goal gives 0 instead of a division by zero.
    return boss ? getRequirementProgress(*boss) : count > 0 ? sum / count : 0;
}

// The two flags keep the field from being deactivated again in each later frame of the same
// cascade, and stop the judging once the level is won.
void LevelCompleteController::execute() {
    if (!_executed && !_executeCycleEnd && _timeline->explodeActionsExecuted > 0 &&
        getStatus() != LevelStatus::PLAYING) {
        _timeline->addAction(make<DeactivateFieldAction>("DEFAULT"), 0);
        _executeCycleEnd = true;
    }
}

bool LevelCompleteController::doExecuteCycleEnd(CycleEndMode mode, LevelStatus levelState) {
    // A decided level ends even if nothing exploded, so that the player can't go on.
    const bool isDecided = !_executed && (levelState == LevelStatus::WON || levelState == LevelStatus::LOST ||
                                          levelState == LevelStatus::BOSS_WON);
    // The lock alone is reason enough to run, since executeCycleEndMechanic is what lifts it;
    // otherwise getStatus would go on answering PLAYING and the level could not be decided.
    return mode == CycleEndMode::CASCADE_END &&
           (isDecided || _lockedForCycle || _executeCycleEnd || _levelCounter->noAvailableMoves);
}

CycleEndMechanicResult LevelCompleteController::executeCycleEndMechanic() {
    // True if execute has already deactivated the field, in which case the action isn't queued a
    // second time below.
    const bool isInputLocked = std::exchange(_executeCycleEnd, false);
    // Lifted before the status is asked for, because getStatus answers PLAYING as long as the lock
    // holds.
    _lockedForCycle = false;
    _field->endMove();
    const LevelStatus status = _field->isLevelEnd();
    if (status != LevelStatus::PLAYING && !isInputLocked) {
        _timeline->addAction(make<DeactivateFieldAction>("DEFAULT"), 0);
    }
    if (status == LevelStatus::WON) {
        win();
    } else if (status != LevelStatus::PLAYING) {
        _timeline->addAction(make<GameEndAction>(), 0.3f);
    }
    return CycleEndMechanicResult::NONE;
}

void LevelCompleteController::win() {
    // A unit test goes straight to the end: no event, no bonus game, and _executed stays
    // unchanged.
    if (_field->unitTest) {
        _timeline->addAction(make<GameEndAction>(), 0);
        return;
    }
    if (_repository) {
        _repository->dispatchEvent(QuestEvent(QuestEvent::PROGRESS_WON, refTo(_levelCounter)));
    }
    // Set before the bonus game is queued, so that execute doesn't judge the level again while
    // bonus explosions run.
    _executed = true;
    _generator->startBonusState();
    _timeline->addAction(make<BonusGameAction>(), 0);
}

// A record belongs to one goal object and one counter, so a goal met on one counter may be open on
// another. The pointer leads into _checkerComplete and holds only until a record is added or
// erased.
const LevelCompleteController::Completion* LevelCompleteController::findCompletion(const LevelRequirement& goal,
                                                                                   const LevelCounter& counter) const {
    const auto found = std::ranges::find_if(_checkerComplete, [&](const Completion& known) {
        return known.goal == &goal && known.counterId == counter.uniqueID();
    });
    return found != _checkerComplete.end() ? &*found : nullptr;
}

// The order matters: a frozen goal is unmet even if it has a record, and a record outweighs the
// present state. Unfreezing therefore brings an earlier completion back.
bool LevelCompleteController::checkRequirementComplete(const LevelRequirement& goal, const LevelCounter& counter,
                                                       bool forModeTrigger) {
    if (isRequirementFrozen(goal)) {
        return false;
    }
    if (findCompletion(goal, counter)) {
        return true;
    }
    const bool isComplete = goal.allOnTheField && forModeTrigger
                                ? checkIfLevelRequementAllItemsOnFieldCompelted(goal)
                                : _requirementCheckers->isComplete(goal, counter, forModeTrigger);
    // Under the lock a met goal is reported but not recorded, so it can become unmet again.
    // Otherwise the record also keeps the mirror update from being queued again, as the next call
    // returns before this point.
    if (isComplete && !_lockedForCycle) {
        _checkerComplete.push_back({&goal, counter.uniqueID(), _requirementCheckers->count(goal, counter)});
        _timeline->addAction(make<UpdateMirrorStonesAction>(), 0);
    }
    return isComplete;
}

bool LevelCompleteController::checkIfLevelRequementAllItemsOnFieldCompelted(const LevelRequirement& goal) const {
    const auto isGone = [this](const StoneSelector& selector) {
        return _field->fieldTable()->selectStones(selector, SelectType::ACTIVE_FIELD).empty();
    };
    if (goal.getType() == "blocker") {
        return isGone(selectors::BLOCKERS_BY_TYPE(goal.getSubType().value_or("")));
    }
    if (goal.getType() == "ink_element") {
        return isGone(selectors::BLOCKERS_BY_TYPE("ink_element"));
    }
    // An empty list of effects is treated like a missing one: both leave the optional unset.
    std::optional<StoneEffectSet> effects;
    if (goal.effects && !goal.effects->empty()) {
        effects.emplace();
        std::ranges::for_each(*goal.effects, [&](const StoneEffect* effect) { effects->insert(effect); });
    }
    return isGone(selectors::BY_STONE_TYPE_EFFECTS(StoneType::getStoneType(goal.getType()), effects, false));
}

// Ignores both the records and the freezing, so its answer can differ from
// checkRequirementComplete and can go back to false.
bool LevelCompleteController::isRequirementComplete(const LevelRequirement& goal) const {
    return _requirementCheckers->isComplete(goal, *_goalCounter);
}

double LevelCompleteController::getRequirementProgress(const LevelRequirement& goal,
                                                       const LevelCounter* counter) const {
    return _requirementCheckers->progress(goal, counter ? *counter : *_levelCounter);
}

// A met goal that doesn't spread reports the wanted count: with 20 wanted and 23 collected it
// gives 20, so getMissed yields 0 and not -3. A spreading goal reports the count stored on
// completion; without a record the count is live.
int LevelCompleteController::getCount(const LevelRequirement& goal, const LevelCounter& counter) const {
    const Completion* completion = findCompletion(goal, counter);
    return !completion          ? _requirementCheckers->count(goal, counter)
           : goal.isSpreading() ? completion->count
                                : goal.getCount();
}

int LevelCompleteController::getMissed(const LevelRequirement& goal) const {
    const int count = getCount(goal, *_levelCounter);
    return goal.isSpreading() ? count : goal.getCount() - count;
}

// Drops the record for this one counter; records on other counters and a freeze remain.
void LevelCompleteController::resetChecker(const LevelCounter& counter, const LevelRequirement& goal) {
    std::erase_if(_checkerComplete, [&](const Completion& known) {
        return known.goal == &goal && known.counterId == counter.uniqueID();
    });
}

// Records in _checkerComplete survive this, so goals that were met stay met until resetChecker
// drops them.
void LevelCompleteController::resetCheckers() {
    _requirementCheckers->reset();
}

bool LevelCompleteController::isGoal(const LevelRequirement& goal, const GameStone& stone) const {
    return !isRequirementComplete(goal) && _requirementCheckers->isGoal(goal, stone);
}

bool LevelCompleteController::isGoalUnitTest(const LevelRequirement& goal, const GameStone& stone) const {
    return !isRequirementComplete(goal) && _requirementCheckers->isGoalUnitTest(goal, stone);
}

bool LevelCompleteController::isGoalTyped(const LevelRequirement& goal, const GameStone& stone, bool goalStone,
                                          bool goalCell) const {
    return !isRequirementComplete(goal) &&
           ((goalStone && _requirementCheckers->isGoalStone(goal, stone)) ||
            (goalCell && _requirementCheckers->isGoalCell(goal, _field->getCell(stone.posX(), stone.posY()))));
}

// Completion is read from diffCounter, not from _goalCounter. Without doCheckForComplete, stones
// still qualify after the goal is met.
bool LevelCompleteController::isStoneGoalForCamera(const LevelRequirement& goal, const GameStone& stone,
                                                   const LevelCounter& diffCounter, bool doCheckForComplete) const {
    return !(doCheckForComplete && _requirementCheckers->isComplete(goal, diffCounter)) &&
           _requirementCheckers->isGoal(goal, stone);
}

// In a boss fight the goals that aren't active are passed over, so stones that serve only those
// don't count.
bool LevelCompleteController::anyTargetVisible() const {
    const auto stones = _field->fieldTable()->selectStones(selectors::ALL_WITH_EMPTY, SelectType::ACTIVE_FIELD);
    return std::ranges::any_of(requirements(), [&](const Ref<LevelRequirement>& goal) {
        return (!_bossFightController->isBossLevel() || _bossFightController->isRequirementActive(*goal)) &&
               std::ranges::any_of(stones, [&](const GameStone* stone) { return isGoal(*goal, *stone); });
    });
}

LevelRequirement* LevelCompleteController::findRequirementByType(const LevelRequirements& list, std::string_view type,
                                                                 std::string_view subType) {
    const auto found = std::ranges::find_if(list, [&](const Ref<LevelRequirement>& goal) {
        return goal->getType() == type && (subType.empty() || isNamed(goal->getSubType(), subType));
    });
    return found != list.end() ? found->get() : nullptr;
}

bool LevelCompleteController::hasRequirment(std::string_view type, std::string_view subType) const {
    return std::ranges::any_of(requirements(), [&](const Ref<LevelRequirement>& goal) {
        return goal->getType() == type &&
               (subType.empty() || isNamed(goal->getSubType(), subType) || isNamed(goal->getStone(), subType));
    });
}

// In a boss fight isPlayer is ignored and the active goals are searched. Otherwise the boss's
// goals lie nested in the settings of a boss_ai goal; one without settings or without a match is
// skipped.
LevelRequirement* LevelCompleteController::getRequirmentByType(std::string_view type, bool isPlayer) const {
    if (_bossFightController->isBossLevel()) {
        return findEqual(_bossFightController->activeRequirements(), type);
    }
    if (isPlayer) {
        return findEqual(requirements(), type);
    }
    for (const Ref<LevelRequirement>& goal : requirements()) {
        if (goal->getType() == "boss_ai" && goal->bossSettings) {
            if (LevelRequirement* found = findEqual(goal->bossSettings->requirements, type)) {
                return found;
            }
        }
    }
    return nullptr;
}

LevelRequirements LevelCompleteController::getCurrentRequirements() const {
    if (_bossFightController->isBossLevel()) {
        return _bossFightController->activeRequirements();
    }
    // Works on a copy of the list, so that dropping the "moves" goals leaves the level's own list
    // whole.
    LevelRequirements list = requirements();
    std::erase_if(list, [](const Ref<LevelRequirement>& goal) { return goal->getType() == "moves"; });
    return list;
}

StoneTypeSet LevelCompleteController::getReqStoneTypes() const {
    StoneTypeSet kinds;
    for (const Ref<LevelRequirement>& goal : getCurrentRequirements()) {
        if (goal->getType() == "stone") {
            kinds.insert(StoneType::getStoneType(goal->getStone().value_or("")));
        }
    }
    return kinds;
}

// If two goals share a key, the later one replaces the earlier. The map holds plain pointers, so
// the goals must outlive it.
StoneCheckers LevelCompleteController::getStoneCheckers(const LevelRequirements& list) {
    StoneCheckers result;
    for (const Ref<LevelRequirement>& goal : list) {
        for (const std::string& key : keysOf(*goal)) {
            result[key] = goal.get();
        }
    }
    return result;
}

// A kind that no goal asks for is inactive. Completion is judged live on the level's counter,
// without the records or _goalCounter.
bool LevelCompleteController::stoneActive(std::string_view kind, const StoneCheckers& goals) const {
    const auto found = goals.find(kind);
    return found != goals.end() && !_requirementCheckers->isComplete(*found->second, *_levelCounter);
}

Value LevelCompleteController::getMissedJson() const {
    constexpr int MOST = 998;  // a larger count stands for an endless goal
    Value missed = Value::map();
    for (const Ref<LevelRequirement>& goal : requirements()) {
        const int wanted = goal->getCount();
        // Wanted counts from 1 to 998 get in, so 998 is listed while 0 and 999 are not.
        if (goal->getType() != "moves" && wanted >= 1 && wanted <= MOST) {
            missed.set(goal->getKey(), getMissed(*goal));
        }
    }
    return missed;
}

}  // namespace game::match3
