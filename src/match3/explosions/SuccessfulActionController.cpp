#include "match3/explosions/SuccessfulActionController.h"

#include <algorithm>

#include "match3/board/LevelCounter.h"
#include "match3/board/StoneType.h"

namespace game::match3 {

const ClassInfo& SuccessfulActionController::info() {
    static const ClassInfo info =
        ClassInfo::of<SuccessfulActionController, Object>("match3.explosions.SuccessfulActionController")
            .inject(&SuccessfulActionController::_counter);
    return info;
}

void SuccessfulActionController::setRequirements(const LevelRequirements& requirements) {
    _uiRequirementList.clear();
    for (const Ref<LevelRequirement>& requirement : requirements) {
        _uiRequirementList.push_back(requirement->getType());
    }
}

void SuccessfulActionController::startMove() {
    _success = false;
    _startCounter = _counter->copy();
}

void SuccessfulActionController::endMove() {
    _success =
        _startCounter && std::ranges::any_of(_uiRequirementList, [this](const std::string& key) { return check(key); });
}

bool SuccessfulActionController::check(const std::string& key) const {
    const int before = _startCounter->getValue(key);
    const int now = _counter->getValue(key);
    // Water also grows by itself, so only less of it is the player's success.
    return key == StoneType::WATER->name ? now < before : now != before;
}

}  // namespace game::match3
