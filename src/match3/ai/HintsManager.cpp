/*
 * Runs the search for the best move as a chain of small steps on the game timeline. The start of a
 * cycle stops it, and the end of a cascade on the player's turn starts it anew. Each step plays
 * one move on the clone, scores it and lists it with the checkers of its kinds; the step after the
 * last trial chooses a checker and takes a move from it. The steps share the move list, the goals
 * and the checkers, so a step first compares its analysis number with the current one.
 */
#include "match3/ai/HintsManager.h"

#include <algorithm>

#include "match3/ai/clone/CloneGameBuilder.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/matching/BonusCollector.h"
#include "match3/matching/Combination.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/timeline/BackgroundAction.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/Numbers.h"
#include "platform/base/SortBy.h"
#include "platform/base/quickSort.h"
#include "platform/base/random.h"

namespace game::match3 {

namespace {

constexpr float FIRST_TRIAL_DELAY = 0.01f;
constexpr float TRIAL_INTERVAL = 0.06f;

}  // namespace

const ClassInfo& HintsManager::info() {
    static const ClassInfo info = ClassInfo::of<HintsManager, Object>("match3.ai.HintsManager")
                                      .inject(&HintsManager::_gameTimeline)
                                      .inject(&HintsManager::_field)
                                      .inject(&HintsManager::_cloneGameBulder)
                                      .inject(&HintsManager::_lCController)
                                      .inject(&HintsManager::_counter)
                                      .inject(&HintsManager::_bonusCollector);
    return info;
}

// The checkers stand in the order of MoveBehavior::all(), because an index from getBehaviorIndex()
// is used directly on this vector. Sorting or filtering it would list moves under the wrong kind.
HintsManager::HintsManager() : _checkers(MoveBehavior::all().begin(), MoveBehavior::all().end()) {}

// Its turns in a cycle.

bool HintsManager::doExecuteGameStart() {
    return !_gameTimeline->cycleStarted();
}

void HintsManager::executeCycleStartMechanic() {
    _executeCycleEnd = true;
    stopAnalyzeCombinations();
    _gameTimeline->show(ToggleHintsLayerAction{false});
}

CycleEndMechanicResult HintsManager::internalExecuteCycleEndMechanic() {
    if (_field->player) {
        showHints();
    }
    return CycleEndMechanicResult::NONE;
}

void HintsManager::showHints() {
    // A start returns at once while an analysis runs, so the old one has to be stopped first.
    stopAnalyzeCombinations();
    startAnalyzeCombinations();
    _gameTimeline->show(ToggleHintsLayerAction{true});
}

// An analysis.

void HintsManager::startAnalyzeCombinations() {
    if (_analyzing) {
        return;
    }
    _analyzing = true;
    _bestCombination = nullptr;
    _startTime = _gameTimeline->getTime();
    std::ranges::for_each(_checkers, &TypeCombinationChecker::reset);
    _index = 0;
    _combinations = _field->findPossibleCombination(RULE_EQUAL_TYPE);
    filterCombinations(*_combinations);
    if (_combinations->empty()) {
        finishAnalyzeCombinations();
    } else {
        queueNextStep(FIRST_TRIAL_DELAY);
    }
}

void HintsManager::filterCombinations(std::vector<Combination*>& moves) {
    if (moves.size() <= MOST_MOVES) {
        return;
    }
    const auto bonuses = [](const Combination* move) {
        return std::ranges::count_if(move->stones(), StoneEffect::isBonus, &GameStone::effect);
    };
    // Super matches sort last, then those with more bonuses, then those with more stones, so these
    // are cut first: of 40 moves, the last 15 go.
    quickSort(moves, by(&Combination::isSuper, bonuses, [](const Combination* move) { return move->stones().size(); }));
    moves.resize(MOST_MOVES);
}

void HintsManager::queueNextStep(float delay) {
    // If the step was queued under analysis 4 and a stop has since made it 5, it neither tries a
    // move nor queues another step, which ends the old chain.
    const auto step = [this, analysis = _analysis] {
        if (analysis == _analysis) {
            analizeNextCombination();
        }
    };
    _gameTimeline->addAction(make<BackgroundAction>(Delegate<void()>::closure(this, step)), delay);
}

void HintsManager::analizeNextCombination() {
    // The end is noticed one step after the last trial: with 25 moves, the trials fall at about
    // 0.01 to 1.45 seconds, and the 26th step finishes at about 1.51.
    if (_index == _combinations->size()) {
        finishAnalyzeCombinations();
        return;
    }
    Combination& move = *(*_combinations)[_index++];
    queueNextStep(TRIAL_INTERVAL);  // first, so that a trial that throws doesn't leave a boss thinking for ever
    if (_index == 1) {
        // Cleared before the clone is configured: if that throws, the later steps find no goals
        // and skip their trials, instead of judging by those of the previous analysis.
        _goalUtils.reset();
        _goalUtils.emplace(goalsOn(_cloneGameBulder->configure())).updateGoal();
    }
    if (_goalUtils) {
        updateCheckers(_cloneGameBulder->startCreateCombinationData(move));
    }
}

/// Calculates the move's score, and adds the move to the list of each behaviour type that one of its matches has.
void HintsManager::updateCheckers(const CombinationData& data) {
    const MoveOutcome outcome{*_goalUtils, data.explodedStones, *data.levelCounter};
    int score = _goalUtils->getStonesPriority(data.explodedStones);
    std::vector<bool> isListed(_checkers.size());
    for (Combination* match : data.combinations) {
        // Must come before the sum below, because the behavior that accepts the match may change
        // its priority.
        const size_t index = MoveBehavior::getBehaviorIndex(*match, outcome);
        score += match->priority + _goalUtils->getPriority(*match) + GoalPriorityUtils::bonusPriority(*match);
        if (!isListed[index]) {
            isListed[index] = true;
            _checkers[index].addCombination(data.combination);
        }
    }
    // The checkers hold a pointer to the move, so a score set after the listing still counts when
    // they choose.
    data.combination->priority = score;
}

void HintsManager::finishAnalyzeCombinations() {
    _bestCombination = getCombinationNext();
    _analyzeTime = _gameTimeline->getTime() - _startTime;
    // Done before the event, so that listeners find isAnalyzing() false and the best move set.
    stopAnalyzeCombinations();
    dispatcher->dispatchEvent(events::Event(ANALYSIS_COMPLETE));
}

void HintsManager::stopAnalyzeCombinations() {
    _analyzing = false;
    ++_analysis;
}

void HintsManager::resetAnalizeCombinations() {
    stopAnalyzeCombinations();
    _combinations.reset();
    _bestCombination = nullptr;
    _executeCycleEnd = true;
}

// Choosing.

TypeCombinationChecker* HintsManager::getQueueChecker() {
    TypeCombinationChecker* first = nullptr;
    // The ranks have to be compared, since the checkers don't stand in their order: AntiColorCells
    // comes second but has rank 16, behind Random with 15.
    for (TypeCombinationChecker& checker : _checkers) {
        if (checker.hasCombinations() && (!first || checker.queueSelect() < first->queueSelect())) {
            first = &checker;
        }
    }
    return first;
}

TypeCombinationChecker* HintsManager::getRandomChecker() {
    // An override may change the weights, so this runs before they are summed.
    changePriority();
    std::vector<TypeCombinationChecker*> candidates;
    int total = 0;
    for (TypeCombinationChecker& checker : _checkers) {
        if (checker.hasCombinations()) {
            candidates.push_back(&checker);
            total += checker.weight;
        }
    }
    quickSort(candidates, by(&TypeCombinationChecker::weight));

    TypeCombinationChecker* chosen = nullptr;
    int left = randomInt(total);
    // With weights of 200, 300 and 500, a draw of 0 to 200 takes the first, 201 to 500 the second
    // and 501 to 999 the third. If all weights are 0, the draw is 0 and the first candidate is
    // taken.
    for (TypeCombinationChecker* candidate : candidates) {
        chosen = candidate;
        left -= candidate->weight;
        if (left <= 0) {
            break;
        }
    }
    resetPriority();
    return chosen;
}

Combination* HintsManager::getCombinationNext() {
    TypeCombinationChecker* checker = _typeSelect == TypeSelect::QUEUE ? getQueueChecker() : getRandomChecker();
    if (!checker) {
        return nullptr;
    }
    return _prioritySelect ? checker->takeBest() : checker->takeRandom([this](int max) { return randomInt(max); });
}

int HintsManager::randomInt(int max) {
    return toInt(randomDouble() * max);
}

void HintsManager::setWeight(std::span<const BehaviorData> weights, TypeSelect typeSelect, bool prioritySelect) {
    _typeSelect = typeSelect;
    _prioritySelect = prioritySelect;
    for (const auto [type, percent] : weights) {
        // A type without a checker, such as Posters, is skipped. Kinds that are missing from the
        // list keep their weights.
        if (const auto checker = std::ranges::find(_checkers, type, &TypeCombinationChecker::type);
            checker != _checkers.end()) {
            checker->weight = checker->defaultWeight = percent;
        }
    }
}

GoalPriorityUtils HintsManager::goalsOn(GameField& board) const {
    return {*_field, board, *_lCController, *_bonusCollector, getRequirements()};
}

LevelRequirements HintsManager::getRequirements() const {
    return _lCController->getCurrentRequirements();
}

// The live board.

bool HintsManager::isGoal(const GameStone* stone) const {
    return stone && goalsOn(*_field).checkGoal(*stone);
}

BehaviorType HintsManager::getBehaviorType(Combination& combination, std::span<GameStone* const> explodedStones) const {
    const GoalPriorityUtils goals = goalsOn(*_field);
    // The goals and the counter are both those of the live board. As in an analysis, the check may
    // change the combination's priority.
    const MoveOutcome outcome{goals, explodedStones, *_counter};
    return _checkers[MoveBehavior::getBehaviorIndex(combination, outcome)].type();
}

}  // namespace game::match3
