/*
 * Keeps a list of tutorial entries and one flag that tells whether they differ from what was last
 * sent. The update methods find or create an entry and raise the flag on a real change; saveData()
 * then sends the whole list, not just the difference, and lowers the flag.
 */
#include "player/user/UserTutorialParams.h"

#include <algorithm>
#include <utility>

#include "net/ApiConnector.h"
#include "player/commands/Methods.h"

namespace game::player {

void UserTutorialParams::clear() {
    _steps.clear();
    _changed = false;
}

void UserTutorialParams::parse(const Value& data) {
    if (!data.isMap()) {
        return;
    }
    // The change flag is left alone here, so a waiting save will send the entries read below.
    _steps.clear();
    for (const Value& step : data["steps"].items()) {
        _steps.push_back({step["tutorialType"].asString(), step["completed"].asBool(), step["activated"].asBool()});
    }
}

const UserTutorialParamData* UserTutorialParams::getUserParamData(std::string_view tutorialType) const {
    const auto found = std::ranges::find(_steps, tutorialType, &UserTutorialParamData::tutorialType);
    return found == _steps.end() ? nullptr : &*found;
}

UserTutorialParamData& UserTutorialParams::getOrCreateUserParamData(std::string_view tutorialType) {
    const auto found = std::ranges::find(_steps, tutorialType, &UserTutorialParamData::tutorialType);
    if (found != _steps.end()) {
        return *found;
    }
    // A new entry is a change by itself, even if the caller then sets its flag to false, the value
    // it already has.
    _changed = true;
    // Adding at the end of a deque leaves references to the other entries valid, so callers may
    // hold on to them.
    return _steps.emplace_back(UserTutorialParamData{std::string(tutorialType)});
}

void UserTutorialParams::updateCompleted(std::string_view tutorialType, bool completed) {
    update(getOrCreateUserParamData(tutorialType).completed, completed);
}

void UserTutorialParams::updateActivated(std::string_view tutorialType, bool activated) {
    update(getOrCreateUserParamData(tutorialType).activated, activated);
}

void UserTutorialParams::update(bool& flag, bool value) {
    // Compares the old value with the new one: true over true adds no change. The |= keeps a
    // change noted earlier.
    _changed |= std::exchange(flag, value) != value;
}

void UserTutorialParams::reset() {
    _steps.clear();
    _changed = true;
}

Value UserTutorialParams::paramsObject() const {
    Value steps = Value::list();
    for (const UserTutorialParamData& step : _steps) {
        steps.append(Value::map(
            {{"tutorialType", step.tutorialType}, {"completed", step.completed}, {"activated", step.activated}}));
    }
    return Value::map({{"steps", steps}});
}

void UserTutorialParams::saveData() {
    // The flag drops before the call, so repeated saves without a new change send nothing.
    if (std::exchange(_changed, false)) {
        net::ApiConnector::getInstance().call(Methods::makeUserSetTutorialParams(paramsObject()));
    }
}

}  // namespace game::player
