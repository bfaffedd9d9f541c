/*
 * Lets the further pieces of a plot stand in for its main object. One tag drives both sides:
 * producer() looks the main object up by it when a tap is to be handed on, and the views receive
 * it when they are created. No pointer to the main object is kept, so each lookup reflects what
 * stands on the field at that moment.
 */
#include "farm/field/buildings/fakeSlots.h"

#include "farm/field/BuilderField.h"
#include "farm/field/overlays/DiderBuildingUI.h"
#include "farm/field/scaffolds/fencePaths.h"
#include "farm/field/views/DiderFakeCropView.h"
#include "farm/field/views/decorViews.h"

namespace game::farm {

Ref<BuilderObjectBase> DiderSlotFake::producer() const {
    const std::string tag = getMainObjectTag();
    const Ref<BuilderObjectBase> main = builderField() ? builderField()->getObject(TagSelector{tag}) : nullptr;
    return main && main->info().type == EntityType::TYPE_FACTORY ? main : nullptr;
}

void DiderSlotFake::onClicked() {
    // The slot's own work comes first: while it is busy or can be built on, the main object isn't
    // even looked up. The slot also answers itself if the main object is missing or isn't a
    // factory.
    const Ref<BuilderObjectBase> main = isBusy() || canUpgrade() ? nullptr : producer();
    main ? main->onClicked() : DovizUdivSlot::onClicked();
}

void DiderSlotFake::onClickedOutside() {
    if (const Ref<BuilderObjectBase> main = producer()) {
        main->onClickedOutside();
    }
}

std::vector<BorderPathItem> CropSlotFake::getUpgradeFencePath() const {
    return getCropBuyRopesPath(isoWidth, isoLength);
}

Ref<BaseObjectView> CropSlotFake::createView() {
    return make<DiderFakeCropView>(*this, getMainObjectTag());
}

Ref<BaseObjectUI> CropSlotFake::createUI() {
    return make<DiderBuildingUI>(*this, DiderBuildingUI::UpgradeButton::AlwaysBuild);
}

Ref<BaseObjectView> DiderDecorSlotFake::createView() {
    return make<DiderFakeDecorView>(*this, getMainObjectTag());
}

}  // namespace game::farm
