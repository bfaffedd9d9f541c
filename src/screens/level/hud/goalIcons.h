// What the goal items and the duel panel do alike with a goal's icon.
#pragma once

#include "match3/goals/LevelRequirement.h"
#include "ui/elements/UIElement.h"

namespace game::screens {

/// Centres the goal's icon in a container of the panel. An icon that the atlas lacks is logged, and shown as a star.
void showGoalIcon(ui::UIElement& panel, display::DisplayObjectContainer& container,
                  const match3::LevelRequirement& goal);

/// Lets the container swell for a moment. Its scale at rest must be 1.
void pulseGoalIcon(display::DisplayObjectContainer& container);

}  // namespace game::screens
