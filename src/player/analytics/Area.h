#pragma once

#include <optional>
#include <string>

namespace game::player {

/// Where in the game an event happened, as M3Analytics words it. No area is not the same as an empty one.
using Area = std::optional<std::string>;

}  // namespace game::player
