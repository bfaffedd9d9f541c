#include "farm/field/buildings/fakeSlots.h"

#include "farm/field/BuilderField.h"
#include "farm/field/overlays/DiderBuildingUI.h"
#include "farm/field/scaffolds/fencePaths.h"
#include "farm/field/views/DiderFakeCropView.h"
#include "farm/field/views/decorViews.h"

namespace game::farm {

void DiderSlotFake::onClicked() {
    const std::string tag = getMainObjectTag();
    const Ref<BuilderObjectBase> main = builderField() ? builderField()->getObject(TagSelector{tag}) : nullptr;
    const bool hasWorkOfItsOwn = isBusy() || canUpgrade();
    if (!hasWorkOfItsOwn && main && main->info().type == EntityType::TYPE_FACTORY) {
        main->onClicked();
    } else {
        DovizUdivSlot::onClicked();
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
