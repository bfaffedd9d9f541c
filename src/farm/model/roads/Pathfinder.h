#pragma once

#include <optional>
#include <vector>

#include "farm/model/roads/RoadGraph.h"

namespace game::farm {

/// An A* search over the roads. Its paths are short, though not always the shortest: it stops as soon as it sees the
/// target, and doesn't move a cell in its queue when it finds a better way there.
struct Pathfinder {
    Pathfinder() = delete;

    /// The cells to walk, without the start; a blocked target is left out, so the path ends beside it. Nothing where
    /// there is no way, or the start is the target.
    static std::optional<std::vector<const RoadCell*>> getPath(const RoadCell& start, const RoadCell& target);
};

}  // namespace game::farm
