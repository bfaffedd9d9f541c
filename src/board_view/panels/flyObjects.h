// Chooses the object that flies to a goal, or from a boss.
#pragma once

#include <string>

#include "board_view/panels/AccrualsEffect.h"

namespace game::match3 {
class LevelRequirement;
struct BossBlockerDataParams;
struct FlyToPanelData;
}  // namespace game::match3

namespace game::board_view {

/// The name of an AccrualsEffect, as far as the goal alone tells it.
std::string getFlyName(const match3::LevelRequirement& goal);
/// Bonuses and flowers also fly in the colour of their stone.
std::string getFlyName(const match3::FlyToPanelData& data);
/// What a boss throws.
std::string getFlyName(const match3::BossBlockerDataParams& blocker);

/// The scale of a flying object when it arrives at this goal.
float getScaleForRequirements(const match3::LevelRequirement& goal);

/// What flies to the goal for a stone that was collected.
Ref<AccrualsEffect> getFlyForRequirements(const match3::FlyToPanelData& data);

}  // namespace game::board_view
