// How the dialogs of a level show its goals and its boss.
#pragma once

#include <limits>
#include <vector>

#include "match3/goals/LevelRequirement.h"
#include "match3/goals/near_miss/FuuuLeftData.h"
#include "ui/elements/UIElement.h"

namespace game::dialogs {

/// What a row of goals has room for: further goals are left out, and larger counts are not written.
struct GoalRowLimits {
    int goals = std::numeric_limits<int>::max();
    int count = std::numeric_limits<int>::max();
};

/// Fills the container with the goals that are neither the limit of moves nor a boss, centred in a row.
void showGoals(display::DisplayObjectContainer& container, const match3::LevelRequirements& requirements,
               GoalRowLimits limits = {});

/// Fills the container with what is left of the goals, with pulsing icons. Of a boss fight it shows only the boss's
/// health, in percent.
void showMissedGoals(display::DisplayObjectContainer& container, const std::vector<match3::FuuuLeftData>& left);

bool hasGoalOfType(const match3::LevelRequirements& requirements, std::string_view type);

/// A template that pictures the boss has both, as "PopupCanvas.BossFight" and "PopupCanvas.BossAI". Hides the one who
/// isn't the level's; does nothing in other templates.
void showBossOfLevel(const ui::UIElement& dialog, const match3::LevelRequirements& requirements);

}  // namespace game::dialogs
