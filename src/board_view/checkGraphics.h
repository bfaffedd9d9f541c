#pragma once

#include <string>
#include <vector>

namespace game::board_view {

class ArmaturePool;

/// The ids that boards ask for. A test looks through the sources for any that are missing here.
std::vector<std::string> neededGraphics();

/// Lets a lack of them show while the game loads, and not in the middle of a move. Throws std::invalid_argument for the
/// first that is missing.
void checkGraphics(const ArmaturePool& pool);

}  // namespace game::board_view
