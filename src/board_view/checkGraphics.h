#pragma once

#include <string>
#include <vector>

namespace game::board_view {

class ArmaturePool;

/// The graphics ids that boards use. A test looks through the sources for any that are missing here.
std::vector<std::string> neededGraphics();

/// Detects missing graphics while the game loads rather than in the middle of a move. Throws std::invalid_argument for
/// the first that is missing.
void checkGraphics(const ArmaturePool& pool);

}  // namespace game::board_view
