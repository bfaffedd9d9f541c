#pragma once

#include "flow/StateManager.h"

namespace game::app {

/// Fills the table of the game's states.
void registerStates(flow::StateManager& manager);

}  // namespace game::app
