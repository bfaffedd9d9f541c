/*
 * Supplies what distinguishes one plot from another while it is bought or cleared: the path of the
 * ropes or fence, the extra items lying about, and the overlay with its kind of button. The
 * methods are overrides that pass the plot's size or configuration to shared helpers and keep no
 * state of their own. Only the slot's constructor changes the object, by placing it.
 */
#include "farm/field/buildings/plots.h"

#include "farm/field/BuilderField.h"
#include "farm/field/overlays/DiderBuildingUI.h"
#include "farm/field/scaffolds/fencePaths.h"
#include "farm/field/scaffolds/scaffoldDecorations.h"
#include "farm/field/views/DiderCropView.h"

namespace game::farm {

// The place comes from the configuration, not from the data record, which may be a fake one. The
// base is built first, so info() can already be used here. Only a configured rotation of exactly 1
// turns the slot.
DovizUdivSlot::DovizUdivSlot(Ref<FarmBuilding> data) : DovizUdivBuilding(std::move(data)) {
    setIsoPosition(info().initalX, info().initalY, 0);
    setRotated(info().initalR == 1);
}

std::vector<BorderPathItem> DiderMainSlot::getUpgradeFencePath() const {
    return getMainSlotFencePath(isoWidth, isoLength);
}

// The beds.

Ref<BaseObjectUI> DiderCropBuy::createUI() {
    return make<DiderBuildingUI>(*this, DiderBuildingUI::UpgradeButton::BuyLand);
}

std::vector<BorderPathItem> DiderCropBuy::getUpgradeFencePath() const {
    return getCropClearRopesPath(isoWidth, isoLength);
}

std::vector<ExtraItem> DiderCropBuy::getUpgradeExtraItems() const {
    return createExtraItemsForCropClear(info(), isoWidth, isoLength);
}

Ref<BaseObjectView> DiderCropClear::createView() {
    return make<DiderCropClearView>(*this);
}

// Level 2 still gets the ropes around the whole land, level 3 the ones around a single bed.
// getUpgradeExtraItems() splits at the same level, and the two must stay in step, or the items
// would not match the roped area.
std::vector<BorderPathItem> DiderCropClear::getUpgradeFencePath() const {
    return isOneBed() ? getCropBuyRopesPath(isoWidth, isoLength) : getCropClearRopesPath(isoWidth, isoLength);
}

std::vector<ExtraItem> DiderCropClear::getUpgradeExtraItems() const {
    // A single bed falls back to the default items of the base class instead of those for clearing
    // land.
    return isOneBed() ? DovizUdivBuilding::getUpgradeExtraItems()
                      : createExtraItemsForCropClear(info(), isoWidth, isoLength);
}

// The meadow.

std::vector<BorderPathItem> DiderFieldBuy::getUpgradeFencePath() const {
    return getFieldClearRopesPath(isoWidth, isoLength);
}

std::vector<BorderPathItem> DiderFieldClear::getUpgradeFencePath() const {
    return getFieldClearRopesPath(isoWidth, isoLength);
}

std::vector<ExtraItem> DiderFieldClear::getUpgradeExtraItems() const {
    return createExtraItemsForCropClear(info(), isoWidth, isoLength);
}

// The orchard.

Ref<BaseObjectUI> DiderGTreeBuy::createUI() {
    return make<DiderBuildingUI>(*this, DiderBuildingUI::UpgradeButton::BuyLand);
}

// The orchard's ropes follow a fixed path. Unlike those of the beds and the meadow, they don't
// change with isoWidth and isoLength.
std::vector<BorderPathItem> DiderGTreeBuy::getUpgradeFencePath() const {
    return getOrchardRopesPath();
}

std::vector<ExtraItem> DiderGTreeBuy::getUpgradeExtraItems() const {
    return createExtraItemsForGTreeClear(info());
}

std::vector<BorderPathItem> DiderGTreeClear::getUpgradeFencePath() const {
    return getOrchardRopesPath();
}

std::vector<ExtraItem> DiderGTreeClear::getUpgradeExtraItems() const {
    return createExtraItemsForGTreeClear(info());
}

}  // namespace game::farm
