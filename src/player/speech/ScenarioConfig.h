#pragma once

#include <vector>

#include "player/speech/ScenarioData.h"

namespace game::player {

/// All speeches of the game configuration.
struct ScenarioConfig {
    explicit ScenarioConfig(const Value& list = {});

    /// The first speech for this trigger and the player's A/B group; null where there is none.
    Ref<ScenarioData> getSpeakData(std::string_view trigger, std::string_view triggerValue) const;

    /// Null where there are no speeches.
    Ref<ScenarioData> randomSpeakData() const;

    std::vector<Ref<ScenarioData>> listData;
};

}  // namespace game::player
