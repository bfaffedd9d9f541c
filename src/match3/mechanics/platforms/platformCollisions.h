// Which of the planned moves of platforms can be made together. A platform that can't move loses its moveCandidates.
#pragma once

#include <span>

namespace game::match3 {

class Platform;

/// Lets the platforms with the collision flag take their steps in turn, the last first, each waiting for those in its
/// way. One that has waited too often doesn't move at all.
void compareMoveCandiadates(std::span<Platform* const> platforms);

/// Platforms without the flag pass through each other, but no two cells may end on one position. Of two that want the
/// same position, the earlier in the list gets it.
void cancelOverlappingMoves(std::span<Platform* const> platforms);

}  // namespace game::match3
