// Finds the swipes that a goal asks for, for simulated players. No hint proposes a swipe.
#pragma once

#include <vector>

#include "platform/context/Injector.h"

namespace game::match3 {

class GameStone;

/// The longest path that can be drawn now, or one of eight stones; empty if there is none, or no goal asks for swipes.
std::vector<GameStone*> findSwipeForGoal(context::Injector& level);

}  // namespace game::match3
