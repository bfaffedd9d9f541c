/*
 * Computes the lines for fences and ropes as lists of sides, largely by joining corners in the
 * order given. That order also sets the direction of each side, and with it the armature that a
 * border piece gets. The orchard's lines come from configured plots instead of a width and a
 * length.
 */
#include "farm/field/scaffolds/fencePaths.h"

#include <fmt/format.h>

#include "farm/model/config/FarmGameConfig.h"

namespace game::farm {

namespace {

/// Puts a side just in front of the footprint, so that it is drawn over the building.
constexpr float IN_FRONT = 0.01F;

std::vector<BorderPathItem> sidesThrough(const std::vector<Point>& corners) {
    std::vector<BorderPathItem> sides;
    for (size_t i = 1; i < corners.size(); ++i) {
        sides.push_back({corners[i - 1], corners[i]});
    }
    return sides;
}

}  // namespace

std::vector<BorderPathItem> getMainSlotFencePath(float w, float l) {
    return sidesThrough({{w, 0}, {w, l}, {0, l}});
}

std::vector<BorderPathItem> getCropBuyRopesPath(float w, float l) {
    return {{{0, l + IN_FRONT}, Point{w, l + IN_FRONT}},
            {{0, 0}, Point{0, l}},
            {{0, 0}, Point{w, 0}},
            {{w + IN_FRONT, 0}, Point{w + IN_FRONT, l}},
            {{w + 0.1F, l + 0.1F}}};
}

std::vector<BorderPathItem> getCropClearRopesPath(float w, float l) {
    const Point left{-2 * w, l + IN_FRONT};
    // The eight beds fill a grid of 3w by 3l without the cell at its lowest x and y, and the
    // corners step around that gap. The front side is put first in the list, and a post closes the
    // front corner.
    std::vector<BorderPathItem> sides =
        sidesThrough({left, {-2 * w, -l}, {-w, -l}, {-w, -2 * l}, {w + IN_FRONT, -2 * l}, {w + IN_FRONT, l}});
    sides.insert(sides.begin(), {left, Point{w, l + IN_FRONT}});
    sides.push_back({{w + IN_FRONT, l + IN_FRONT}});
    return sides;
}

std::vector<BorderPathItem> getFieldClearRopesPath(float w, float l) {
    // The sides are 2w + 2 and 3l + 2 long, so 6 and 8 for a size of 2 x 2, which pieces of whole
    // tiles can fill.
    const Point front{w + 1.2F, l + 1};
    const Point back{-w - 0.8F, -2 * l - 1};
    return sidesThrough({front, {back.x, front.y}, back, {front.x, back.y}, front});
}

std::vector<BorderPathItem> getOrchardRopesPath() {
    std::vector<BorderPathItem> sides;
    for (const Rectangle& plot : getOrchardPlots()) {
        const Point front{plot.x + plot.width, plot.y + plot.height};
        for (const BorderPathItem& side :
             sidesThrough({front, {plot.x, front.y}, {plot.x, plot.y}, {front.x, plot.y}, front})) {
            sides.push_back(side);
        }
    }
    return sides;
}

std::vector<Rectangle> getOrchardPlots() {
    constexpr int TREES = 6;
    const EntityDOManager& configurations = FarmGameConfig::instance().buildingInfo;
    const BuildingDO* const first = configurations.getByName("gtree1_slot");
    std::vector<Rectangle> plots;
    // Without the first plot there is no origin to count from, so the list stays empty. With the
    // first at 10 and another at 13, their x are 0 and 3.
    for (int number = 1; first && number <= TREES; ++number) {
        if (const BuildingDO* const plot = configurations.getByName(fmt::format("gtree{}_slot", number))) {
            plots.push_back({plot->initalX - first->initalX, plot->initalY - first->initalY, plot->w, plot->l});
        }
    }
    return plots;
}

}  // namespace game::farm
