/*
 * Writes the numeric settings of a show as text for the log, one assignment to a line after a
 * declaration.
 */
#include "widgets/rewards/RewardEffectsSettings.h"

#include <fmt/format.h>

#include <utility>

namespace game::widgets {

std::string RewardEffectsSettings::debugString() const {
    // Whole numbers become doubles too, so one loop can print the list. The ease isn't in it.
    const std::pair<const char*, double> values[] = {
        {"hideFloatingTextIfItemsMoreThan", static_cast<double>(hideFloatingTextIfItemsMoreThan)},
        {"maxParticlesForEachReward", maxParticlesForEachReward},
        {"flySpeedFactor", flySpeedFactor},
        {"nextIconDelayFactor", nextIconDelayFactor},
        {"nextParticleDelayFactor", nextParticleDelayFactor},
        {"nextRewardDelayFactor", nextRewardDelayFactor},
        {"finalAlpha", finalAlpha},
        {"finalParticleScaleFactor", finalParticleScaleFactor},
    };
    std::string statements = "var settings: RewardEffectsSettings = new RewardEffectsSettings();";
    for (const auto& [name, value] : values) {
        // The g format drops trailing zeros: 1.0 is written as 1, and 0.50 as 0.5.
        statements += fmt::format(" \nsettings.{} = {:g};", name, value);
    }
    return statements;
}

}  // namespace game::widgets
