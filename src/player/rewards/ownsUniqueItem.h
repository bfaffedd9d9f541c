#pragma once

#include <string>

namespace game::player {

/// Whether the item is a farm object that is given only once, such as a piece of clothing, and the player has it.
bool ownsUniqueItem(const std::string& name);

}  // namespace game::player
