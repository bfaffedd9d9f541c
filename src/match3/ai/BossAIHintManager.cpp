/*
 * Feeds the boss's goals and the level's weights into the analysis and choice inherited from
 * HintsManager. initilize() turns the level's rules into integer weights and listens for the end
 * of an analysis, which analyze() starts and onAnalysisComplete() reports to the caller. Two
 * changes work on top of the default weights: one for the end of a streak, which is undone, and
 * one for ease, which is made once.
 */
#include "match3/ai/BossAIHintManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/ai/BossAIController.h"
#include "match3/board/GameField.h"
#include "match3/board/RandomGenerator.h"
#include "match3/goals/BossSettings.h"
#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

constexpr BehaviorType BOSS_PRIORITY_TYPES[] = {BehaviorType::ColorCells, BehaviorType::Mark, BehaviorType::SuperCombo};

/// Level files may give any number; the sum of all weights must stay an int, also when some are tripled.
int usableWeight(double weight) {
    // Tripled, a weight is at most 30,000,000, so even 71 such weights add up to less than the
    // largest int. Negative numbers become 0.
    constexpr int HEAVIEST = 10'000'000;
    return std::clamp(toInt(weight), 0, HEAVIEST);
}

}  // namespace

const ClassInfo& BossAIHintManager::info() {
    static const ClassInfo info = ClassInfo::of<BossAIHintManager, HintsManager>("match3.ai.BossAIHintManager")
                                      .inject(&BossAIHintManager::_bossAIController)
                                      .inject(&BossAIHintManager::_random)
                                      .postConstruct(&BossAIHintManager::initilize);
    return info;
}

void BossAIHintManager::initilize() {
    const BossSettings* settings = _bossAIController->bossSettings();
    if (!settings) {
        return;
    }
    const TestData& rules = settings->testData;
    std::vector<BehaviorData> weights;
    for (const auto& [type, queueSelect, check] : MoveBehavior::all()) {
        if (type != BehaviorType::Radius2) {  // level files give this type no weight
            // Weights may be fractions in the level file; the factor keeps three decimals, so 0.25
            // becomes 250.
            weights.push_back({type, usableWeight(rules.weightOf(static_cast<int>(type)) * 1000)});
        }
    }
    setWeight(weights, rules.ckQueue ? TypeSelect::QUEUE : TypeSelect::WEIGHTED_RANDOM, rules.ckPriority);
    dispatcher->addEventListener(ANALYSIS_COMPLETE, {this, &BossAIHintManager::onAnalysisComplete});
}

void BossAIHintManager::analyze(Delegate<void()> onComplete) {
    _onComplete = std::move(onComplete);
    startAnalyzeCombinations();
}

void BossAIHintManager::onAnalysisComplete(events::Event&) {
    // Emptied before the call, so that the callback may start another analysis without its new
    // delegate being wiped.
    std::exchange(_onComplete, nullptr)();
}

LevelRequirements BossAIHintManager::getRequirements() const {
    return _bossAIController->bossReq();
}

int BossAIHintManager::weightOf(BehaviorType type) const {
    // The type must have an entry in _checkers, since the result of the search isn't tested.
    return std::ranges::find(_checkers, type, &TypeCombinationChecker::type)->weight;
}

int BossAIHintManager::randomInt(int max) {
    return _random->nextInt(max);
}

/// Before the last move of a streak, the boss triples the weight of moves that serve his goals.
void BossAIHintManager::changePriority() {
    if (_bossAIController->count() != 2 || _field->player) {
        return;
    }
    _bossChangePriority = true;
    for (const BehaviorType type : BOSS_PRIORITY_TYPES) {
        TypeCombinationChecker& checker = *std::ranges::find(_checkers, type, &TypeCombinationChecker::type);
        // Starts from the default weight, so repeated calls don't add up: 250 becomes 750 and
        // stays there.
        checker.weight = 3 * checker.defaultWeight;
    }
    Cc::log("Boss AI chenge priority on last move in bonus stack");
}

/// Gives all behaviour types their normal weight again. That also undoes a change by updateEase().
void BossAIHintManager::resetPriority() {
    if (!std::exchange(_bossChangePriority, false)) {
        return;
    }
    for (TypeCombinationChecker& checker : _checkers) {
        checker.weight = checker.defaultWeight;
    }
}

void BossAIHintManager::updateEase(int aiMultiplier) {
    // The exchange stands last, so a call rejected by the earlier tests doesn't use up the single
    // change.
    if (aiMultiplier <= 100 || !_bossAIController->isBossLevel() || std::exchange(_easeChangePriority, true)) {
        return;
    }
    TypeCombinationChecker& aimless =
        *std::ranges::find(_checkers, BehaviorType::Random, &TypeCombinationChecker::type);
    // Whole division: 250 gives 2, while 101 to 199 give 1, which changes nothing but still counts
    // as the one call.
    const int factor = aiMultiplier / 100;
    aimless.weight = usableWeight(static_cast<double>(aimless.defaultWeight) * factor);
    Cc::log(fmt::format("Update Ease Boss AI multiplier: {}, defaultWeight: {}, currentWeight: {}", aiMultiplier,
                        aimless.defaultWeight, aimless.weight));
}

}  // namespace game::match3
