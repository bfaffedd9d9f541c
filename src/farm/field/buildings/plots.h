// Slots, which are places to build on, and clearings, which the player owns but must clear before use. Most differ only
// in the ropes that are laid around them during the work.
#pragma once

#include "farm/field/buildings/DovizUdivBuilding.h"

namespace game::farm {

/// A slot, which stands where its configuration says. Its record is a fake one until the player builds there. While the
/// building's requirements aren't met, a tap shows a tooltip.
class DovizUdivSlot : public DovizUdivBuilding {
public:
    explicit DovizUdivSlot(Ref<FarmBuilding> data);

    bool canUpgrade() const override { return !isBusy() && info().upgradeDO && isUpgradeRequirementMet(); }
    void onClicked() override { onPlaceClicked(); }
};

class DovizUdivEmptySlot : public DovizUdivSlot {
public:
    using DovizUdivSlot::DovizUdivSlot;
    bool canUpgrade() const override { return false; }
    void onClicked() override {}
};

class DiderMainSlot : public DovizUdivSlot {
public:
    using DovizUdivSlot::DovizUdivSlot;
    std::vector<BorderPathItem> getUpgradeFencePath() const override;
};

class DiderScarecrowSlot : public DovizUdivSlot {
public:
    using DovizUdivSlot::DovizUdivSlot;
    Point uiIso() const override { return DovizUdivSlot::uiIso() - Point{1, 1}; }
};

// The beds.

class DiderCropBuy : public DovizUdivSlot {
public:
    using DovizUdivSlot::DovizUdivSlot;
    std::vector<BorderPathItem> getUpgradeFencePath() const override;
    std::vector<ExtraItem> getUpgradeExtraItems() const override;

private:
    Ref<BaseObjectUI> createUI() override;
};

class DiderCropClear : public DovizUdivBuilding {
public:
    using DovizUdivBuilding::DovizUdivBuilding;
    std::vector<BorderPathItem> getUpgradeFencePath() const override;
    std::vector<ExtraItem> getUpgradeExtraItems() const override;

private:
    /// The later levels work on the one bed, the earlier ones on the land of all beds.
    bool isOneBed() const { return info().level > 2; }
    Ref<BaseObjectView> createView() override;
};

// The meadow.

class DiderFieldBuy : public DiderCropBuy {
public:
    using DiderCropBuy::DiderCropBuy;
    std::vector<BorderPathItem> getUpgradeFencePath() const override;
};

class DiderFieldClear : public DovizUdivBuilding {
public:
    using DovizUdivBuilding::DovizUdivBuilding;
    std::vector<BorderPathItem> getUpgradeFencePath() const override;
    std::vector<ExtraItem> getUpgradeExtraItems() const override;
};

class DiderField : public DovizUdivBuilding {
public:
    using DovizUdivBuilding::DovizUdivBuilding;
    void onClicked() override {}
};

// The orchard.

inline constexpr Point ORCHARD_MIDDLE{32, 25};

class DiderGTreeBuy : public DovizUdivSlot {
public:
    using DovizUdivSlot::DovizUdivSlot;
    Point uiIso() const override { return ORCHARD_MIDDLE; }
    std::vector<BorderPathItem> getUpgradeFencePath() const override;
    std::vector<ExtraItem> getUpgradeExtraItems() const override;

private:
    Ref<BaseObjectUI> createUI() override;
};

class DiderGTreeClear : public DovizUdivBuilding {
public:
    using DovizUdivBuilding::DovizUdivBuilding;
    Point uiIso() const override { return ORCHARD_MIDDLE; }
    std::vector<BorderPathItem> getUpgradeFencePath() const override;
    std::vector<ExtraItem> getUpgradeExtraItems() const override;
};

}  // namespace game::farm
