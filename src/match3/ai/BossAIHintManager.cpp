#include "match3/ai/BossAIHintManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/ai/BossAIController.h"
#include "match3/board/GameField.h"
#include "match3/board/RandomGenerator.h"
#include "match3/goals/BossSettings.h"
#include "platform/base/Numbers.h"
#include "platform/base/SortBy.h"
#include "platform/base/quickSort.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

constexpr BehaviorType BOSS_PRIORITY_TYPES[] = {BehaviorType::ColorCells, BehaviorType::Mark, BehaviorType::SuperCombo};

/// Level files may give any number; the sum of all weights must stay an int, also when some are tripled.
int usableWeight(double weight) {
    constexpr int HEAVIEST = 10'000'000;
    return std::clamp(toInt(weight), 0, HEAVIEST);
}

}  // namespace

const ClassInfo& BossAIHintManager::info() {
    static const ClassInfo info = ClassInfo::of<BossAIHintManager, HintsManager>("match3.ai.BossAIHintManager")
                                      .inject(&BossAIHintManager::_bossAIController)
                                      .postConstruct(&BossAIHintManager::initilize);
    return info;
}

void BossAIHintManager::initilize() {
    const BossSettings* settings = _bossAIController->bossSettings();
    if (!settings) {
        return;
    }
    for (TypeCombinationChecker& checker : _checkers) {
        if (checker.type() != BehaviorType::Radius2) {  // the one kind that levels give no weight
            checker.defaultWeight = usableWeight(settings->testData.weightOf(static_cast<int>(checker.type())) * 1000);
        }
    }
    resetPriority();
    dispatcher->addEventListener(ANALYSIS_COMPLETE, {this, &BossAIHintManager::onAnalysisComplete});
}

void BossAIHintManager::analyze(Delegate<void()> onComplete) {
    _onComplete = std::move(onComplete);
    startAnalyzeCombinations();
}

void BossAIHintManager::onAnalysisComplete(events::Event&) {
    std::exchange(_onComplete, nullptr)();
}

LevelRequirements BossAIHintManager::getRequirements() const {
    return _bossAIController->bossReq();
}

int BossAIHintManager::weightOf(BehaviorType type) const {
    return std::ranges::find(_checkers, type, &TypeCombinationChecker::type)->weight;
}

Combination* BossAIHintManager::getCombinationNext() {
    const TestData& rules = _bossAIController->bossSettings()->testData;
    TypeCombinationChecker* checker = rules.ckQueue ? getQueueChecker() : getRandomChecker();
    if (!checker) {
        return nullptr;
    }
    return rules.ckPriority ? checker->takeBest() : checker->takeRandom(*_field->random());
}

TypeCombinationChecker* BossAIHintManager::getRandomChecker() {
    const bool isBoosted = changePriority();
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
    int left = _field->random()->nextInt(total);
    for (TypeCombinationChecker* candidate : candidates) {
        chosen = candidate;
        left -= candidate->weight;
        if (left <= 0) {
            break;
        }
    }
    if (isBoosted) {
        resetPriority();
    }
    return chosen;
}

/// In the last move of a streak the boss cares more for his goals. Returns whether he does now.
bool BossAIHintManager::changePriority() {
    if (_bossAIController->count() != 2 || _field->player) {
        return false;
    }
    for (const BehaviorType type : BOSS_PRIORITY_TYPES) {
        TypeCombinationChecker& checker = *std::ranges::find(_checkers, type, &TypeCombinationChecker::type);
        checker.weight = 3 * checker.defaultWeight;
    }
    Cc::log("Boss AI chenge priority on last move in bonus stack");
    return true;
}

/// Ends the change by updateEase() too.
void BossAIHintManager::resetPriority() {
    for (TypeCombinationChecker& checker : _checkers) {
        checker.weight = checker.defaultWeight;
    }
}

void BossAIHintManager::updateEase(int aiMultiplier) {
    if (aiMultiplier <= 100 || !_bossAIController->isBossLevel() || std::exchange(_easeChangePriority, true)) {
        return;
    }
    TypeCombinationChecker& aimless =
        *std::ranges::find(_checkers, BehaviorType::Random, &TypeCombinationChecker::type);
    const int factor = aiMultiplier / 100;
    aimless.weight = usableWeight(static_cast<double>(aimless.defaultWeight) * factor);
    Cc::log(fmt::format("Update Ease Boss AI multiplier: {}, defaultWeight: {}, currentWeight: {}", aiMultiplier,
                        aimless.defaultWeight, aimless.weight));
}

}  // namespace game::match3
