#pragma once

#include <string_view>

#include "match3/goals/LevelRequirement.h"

namespace game::player {

struct M3EventsHelper {
    M3EventsHelper() = delete;

    /// The level goal that is about the same things as an event's "m3field" goal, so that both show the same icon. An
    /// unknown name gives a goal of the type "empty".
    static Ref<match3::LevelRequirement> getLevelRequirementByGoalName(std::string_view goalName, int count,
                                                                       bool dontLogError = false);
};

}  // namespace game::player
