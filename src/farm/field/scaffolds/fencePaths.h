// The lines along which the fences and ropes of a construction stand. `w` and `l` are the building's size in tiles.
#pragma once

#include <optional>
#include <vector>

#include "platform/geom/Point.h"
#include "platform/geom/Rectangle.h"

namespace game::farm {

/// One side, in tiles from the building's origin; without an end, a single post.
struct BorderPathItem {
    Point from;
    std::optional<Point> to = {};
};

/// The two sides that face the player.
std::vector<BorderPathItem> getMainSlotFencePath(float w, float l);
/// The ropes around one bed.
std::vector<BorderPathItem> getCropBuyRopesPath(float w, float l);
/// The ropes around all eight beds, seen from the first.
std::vector<BorderPathItem> getCropClearRopesPath(float w, float l);
/// The ropes around the whole meadow, seen from its first piece.
std::vector<BorderPathItem> getFieldClearRopesPath(float w, float l);
/// The ropes around the place of each tree, seen from that of the first.
std::vector<BorderPathItem> getOrchardRopesPath();

/// The footprints of the configurations "gtree1_slot" to "gtree6_slot", from the first one's origin. Those that are
/// missing are left out.
std::vector<Rectangle> getOrchardPlots();

}  // namespace game::farm
