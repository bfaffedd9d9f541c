/*
 * Ties pieces of scenery to the level of another building. Each constant names that building by
 * its tag and holds a function that turns the piece's own configuration and the level into a frame
 * name; createView() passes the constant to a LandmarkView. The rest sets up positions, sort order
 * and the forwarding of taps.
 */
#include "farm/field/buildings/landmarks.h"

#include <algorithm>

#include "farm/field/views/LandmarkView.h"

namespace game::farm {

namespace {

// A tag other than "fence" gets the corner piece. There are just two looks: level 0 gives
// "fencePart_0", and levels 1 and 5 both give "fencePart_1".
constexpr Landmark FENCE{
    .targetTag = "crop1",
    .selectFrame =
        [](const BuildingDO& own, int level) {
            return (own.tag == "fence" ? "fencePart_" : "fenceCorner_") + std::to_string(std::min(level, 1));
        },
    .playsCreation = true,
};

// Below level 1 the plain frame name is used without a suffix. Level 3 adds "_3", and level 6 is
// capped to "_4".
constexpr Landmark MUSEUM_STAIRS{
    .targetTag = "museum",
    .selectFrame = [](const BuildingDO& own,
                      int level) { return own.frame + (level < 1 ? "" : "_" + std::to_string(std::min(level, 4))); },
    .playsCreation = true,
};

// The piece's own configured level is the threshold: with an own level of 2, level 1 of the well
// gives "0" and level 2 gives "1".
constexpr Landmark BRIDGE{
    .targetTag = "well",
    .selectFrame = [](const BuildingDO& own, int level) { return own.frame + (level < own.level ? "0" : "1"); },
};

// Counts the levels from the piece's own one. With an own level of 2, the well's levels 1 and 2
// give "0", level 3 gives "1", and 4 or more give "2".
constexpr Landmark RIVER{
    .targetTag = "well",
    .selectFrame = [](const BuildingDO& own,
                      int level) { return own.frame + std::to_string(std::clamp(level - own.level, 0, 2)); },
};

constexpr Landmark GRASSLAND{
    .targetTag = "cowshed",
    .selectFrame = [](const BuildingDO& own, int level) { return own.frame + (level < 3 ? "0" : "1"); },
    .takesTapsForTarget = true,
};

}  // namespace

Ref<BaseObjectView> DiderFence::createView() {
    return make<LandmarkView>(*this, FENCE);
}

Ref<BaseObjectView> DiderMuseumStairs::createView() {
    return make<LandmarkView>(*this, MUSEUM_STAIRS);
}

Ref<BaseObjectView> DiderRiver::createView() {
    return make<LandmarkView>(*this, RIVER);
}

DiderBridge::DiderBridge(Ref<FarmBuilding> data) : DovizUdivBuilding(std::move(data)) {
    isoDX = isoDY = -0.2F;
    sortPriority = -1;
}

Ref<BaseObjectView> DiderBridge::createView() {
    return make<LandmarkView>(*this, BRIDGE);
}

DiderCowshedGrassland::DiderCowshedGrassland(Ref<FarmBuilding> data) : DovizUdivBuilding(std::move(data)) {
    sortPriority = -1;
}

Ref<BaseObjectView> DiderCowshedGrassland::createView() {
    return make<LandmarkView>(*this, GRASSLAND);
}

void DiderCowshedGrassland::onClicked() {
    // Without a target on the field the tap has no effect.
    if (const Ref<BuildingBase> cowshed = DiderDependedView::targetOf(*this)) {
        cowshed->onClicked();
    }
}

// The parameter isn't called data, as that name would hide the data() method used below. The
// record has been moved into the base by then, so it must be read through data(). A record at (10,
// 12) puts the blocker at (9, 11), at height -2.
DiderZoneBlocker::DiderZoneBlocker(Ref<FarmBuilding> record) : DovizUdivBuilding(std::move(record)) {
    setIsoPosition(data().x - 1, data().y - 1, -2);
}

}  // namespace game::farm
