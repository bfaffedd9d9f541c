// The types of actions that a lesson in a level can have.
#pragma once

#include <string_view>
#include <vector>

#include "flow/tutorial/TutorialActionStepsBase.h"
#include "match3/board/Position.h"

namespace game::lessons {

/// New helpers for an action of this type, in the order of their execution; none for an unknown type.
flow::TutorialActionStepsBase::Utils levelActionUtils(std::string_view actionType);

/// Throws std::invalid_argument if the action lacks what its type needs.
void checkLevelAction(const player::TutorialActionsData& action);

/// The cells on which the action expects the player's finger.
std::vector<match3::Position> cellsToTouch(const player::TutorialActionsData& action);

}  // namespace game::lessons
