#include "match3/explosions/SuccessfulActionController.h"

#include <algorithm>

#include "match3/board/LevelCounter.h"
#include "match3/mechanics/LevelCompleteController.h"

namespace game::match3 {

const ClassInfo& SuccessfulActionController::info() {
    static const ClassInfo info =
        ClassInfo::of<SuccessfulActionController, Object>("match3.explosions.SuccessfulActionController")
            .inject(&SuccessfulActionController::_lCController)
            .inject(&SuccessfulActionController::_counter);
    return info;
}

void SuccessfulActionController::setRequirements(const LevelRequirements& requirements) {
    _progressAtStart.clear();
    const auto boss = std::ranges::find(requirements, "boss_fight", &LevelRequirement::getType);
    if (boss != requirements.end()) {
        _goals = {*boss};  // the other goals are tasks, which count only as far as they hurt him
        return;
    }
    _goals = requirements;
    std::erase_if(_goals, [](const auto& goal) { return goal->getType() == "moves" || goal->getType() == "boss_ai"; });
}

void SuccessfulActionController::startMove() {
    _success = false;
    _progressAtStart = measure();
}

void SuccessfulActionController::endMove() {
    const std::vector<double> progress = measure();
    _success = false;
    for (size_t goal = 0; goal < _progressAtStart.size(); ++goal) {
        _success = _success || progress[goal] > _progressAtStart[goal];
    }
}

std::vector<double> SuccessfulActionController::measure() const {
    std::vector<double> progress;
    std::ranges::transform(_goals, std::back_inserter(progress),
                           [this](const auto& goal) { return progressOf(*goal); });
    return progress;
}

/// A target that spreads may win back in a move what the player took from it, so what he took is counted.
double SuccessfulActionController::progressOf(const LevelRequirement& goal) const {
    return goal.isSpreading() ? _counter->getValue(goal.getKey() + "_destroy")
                              : _lCController->getRequirementProgress(goal);
}

}  // namespace game::match3
