/*
 * Builds the speeches from the configuration's list and picks one of them, either by trigger and
 * A/B group or at random. The list keeps the configuration's order, which decides between speeches
 * that match alike.
 */
#include "player/speech/ScenarioConfig.h"

#include <algorithm>

#include "platform/base/random.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

ScenarioConfig::ScenarioConfig(const Value& list) {
    for (const Value& record : list.items()) {
        listData.push_back(make<ScenarioData>(record));
    }
}

Ref<ScenarioData> ScenarioConfig::getSpeakData(std::string_view trigger, std::string_view triggerValue) const {
    const int group = shell::ApplicationConfig::getInstance().testAB();
    // A speech for group 0 that stands earlier wins over a later one for the player's own group.
    const auto found = std::ranges::find_if(listData, [&](const Ref<ScenarioData>& speech) {
        return speech->availableGroup(group) && speech->trigger.match(trigger, triggerValue);
    });
    return found != listData.end() ? *found : nullptr;
}

Ref<ScenarioData> ScenarioConfig::randomSpeakData() const {
    return listData.empty() ? nullptr
                            : listData[static_cast<size_t>(randomInt(0, static_cast<int>(listData.size()) - 1))];
}

}  // namespace game::player
