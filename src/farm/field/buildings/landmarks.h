// Scenery. All but the road block change their look with the level of some building; see LandmarkView.
#pragma once

#include "farm/field/buildings/DovizUdivBuilding.h"

namespace game::farm {

/// The fence around the beds.
class DiderFence : public DovizUdivBuilding {
public:
    using DovizUdivBuilding::DovizUdivBuilding;

private:
    Ref<BaseObjectView> createView() override;
};

class DiderMuseumStairs : public DovizUdivBuilding {
public:
    using DovizUdivBuilding::DovizUdivBuilding;

private:
    Ref<BaseObjectView> createView() override;
};

/// The river beside the well.
class DiderRiver : public DovizUdivBuilding {
public:
    using DovizUdivBuilding::DovizUdivBuilding;

private:
    Ref<BaseObjectView> createView() override;
};

/// The bridge, which is sorted behind whoever walks over it.
class DiderBridge : public DovizUdivBuilding {
public:
    explicit DiderBridge(Ref<FarmBuilding> data);

private:
    Ref<BaseObjectView> createView() override;
};

/// The land where the animals stand. A tap on it counts as a tap on the cowshed.
class DiderCowshedGrassland : public DovizUdivBuilding {
public:
    explicit DiderCowshedGrassland(Ref<FarmBuilding> data);
    void onClicked() override;

private:
    Ref<BaseObjectView> createView() override;
};

/// An obstacle that lies across a road until the player clears it away.
class DiderZoneBlocker : public DovizUdivBuilding {
public:
    explicit DiderZoneBlocker(Ref<FarmBuilding> data);
    void onClicked() override { onPlaceClicked(); }
};

}  // namespace game::farm
