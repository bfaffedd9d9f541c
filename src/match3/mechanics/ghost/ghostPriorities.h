// Which of the free spawn cells ghosts prefer.
#pragma once

#include <span>
#include <vector>

namespace game::match3 {

class GameCell;
class GhostTargetConfig;

/// The weight of each cell: lowest where a ghost stands already, highest on the level's targets, and the higher there
/// the fewer cells share the target. A road only counts as a target on roadAhead.
std::vector<int> ghostPriorities(std::span<GameCell* const> cells, std::span<const GhostTargetConfig* const> targets,
                                 std::span<GameCell* const> roadAhead);

}  // namespace game::match3
