/*
 * Picks the element over a building by polling its state. On each tick() construction comes first,
 * and only a building that isn't busy gets the upgrade button. Elements are recognised by their
 * display name, so one that already fits is kept and not rebuilt. Clicks on the building are
 * passed on to the same actions as the buttons.
 */
#include "farm/field/overlays/DiderBuildingUI.h"

#include "farm/field/farmDialogs.h"
#include "farm/field/objects/BuildingBase.h"
#include "farm/field/overlays/BuildTimerUI.h"
#include "farm/field/overlays/MapButtonUI.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/user/FarmUser.h"
#include "player/dialogs/openDialog.h"

namespace game::farm {

DiderBuildingUI::DiderBuildingUI(BuildingBase& building, UpgradeButton button)
    : BaseObjectUI(building), _upgradeButton(button) {
    constexpr int BUTTON_UPGRADE_SHOW_DELAY_TICKS = 7;
    if (!building.createdFromEvent.empty() && button != UpgradeButton::BuyLand) {
        // Counted down in tick() after the check, so the button can first appear on the eighth
        // tick.
        _ticks = BUTTON_UPGRADE_SHOW_DELAY_TICKS;
    }
}

void DiderBuildingUI::initUI() {
    _hearingBoosts =
        FarmUser::instance().listen(FarmGameEvent::BLD_BOOSTED, {this, &DiderBuildingUI::onBuildingBoosted});
}

void DiderBuildingUI::dispose() {
    // Released first, so that a boost can't bring up a new timer once the elements are gone.
    _hearingBoosts.release();
    BaseObjectUI::dispose();
}

void DiderBuildingUI::show(std::string_view name, const Ref<display::DisplayObject>& element, bool withOffset,
                           const Delegate<void(display::Event&)>& onTriggered) {
    // Cleared first, because getCurrentUI() takes the front of the list as the one shown.
    destroyAllUI();
    element->setName(std::string(name));
    if (onTriggered.isAlive()) {
        element->addEventListener(display::Event::TRIGGERED, onTriggered);
    }
    addUIElement(element, withOffset);
}

void DiderBuildingUI::tick() {
    if (!showConstruction()) {
        showUpgradeButton();
    }
    if (_ticks > 0) {
        --_ticks;
    }
}

bool DiderBuildingUI::showConstruction() {
    // Tested before isBusy(), because a finished job must still count as busy: otherwise the false
    // result would let tick() replace this button.
    if (_bld.isJobFinished()) {
        if (!isShown(FINISH)) {
            show(FINISH, make<MapButtonUI>("IconMapDone"), false, {this, &DiderBuildingUI::onFinishBuild});
        }
    } else if (_bld.isBusy()) {
        if (!isShown(TIMER)) {
            show(TIMER, make<BuildTimerUI>(_bld), false, {this, &DiderBuildingUI::onBoostClick});
        }
        // The cast relies on the name: whatever is shown as TIMER must be a BuildTimerUI.
        static_cast<BuildTimerUI*>(getCurrentUI())->updateTime(_bld.timeRemain(), _bld.data().getStageLengthWEffects());
    }
    return _bld.isBusy();
}

void DiderBuildingUI::showUpgradeButton() {
    if (_ticks > 0 || !_bld.canUpgrade()) {
        // Also removes a timer or finish button left over from work that has ended.
        destroyAllUI();
    } else if (!isShown(UPGRADE)) {
        // The icon is chosen once, when the button is made. A completed building at level 2 gets
        // the upgrade icon, one at level 0 the build icon.
        const bool isUpgrade =
            _upgradeButton == UpgradeButton::ByLevel && _bld.isCompletedBuilding() && _bld.info().level > 0;
        show(UPGRADE, make<MapButtonUI>(isUpgrade ? "IconMapUpgrade" : "IconMapBuild"),
             _upgradeButton != UpgradeButton::BuyLand, {this, &DiderBuildingUI::onStartBuild});
    }
}

void DiderBuildingUI::onBuildingClicked() {
    if (isShown(FINISH)) {
        _bld.finishBuild();
    } else if (isShown(UPGRADE)) {
        _bld.uiUpgradeClick();
    }
}

void DiderBuildingUI::onStartBuild(display::Event& /*event*/) {
    _bld.uiUpgradeClick();
}

void DiderBuildingUI::onBoostClick(display::Event& /*event*/) {
    player::openDialog(BUILD_BOOST_DIALOG, make<MetagameBuildingDialogParams>(refTo(&_bld)));
}

void DiderBuildingUI::onFinishBuild(display::Event& /*event*/) {
    _bld.finishBuild();
}

void DiderBuildingUI::onBuildingBoosted(events::Event& /*event*/) {
    // The event comes from the user, not from this building, so a boost elsewhere gets here too.
    // The timer fixed its offer and booster count when it was made, so it is replaced by a fresh
    // one, or by the finish button if the work is now done.
    if (isShown(TIMER)) {
        destroyAllUI();
        tick();
    }
}

}  // namespace game::farm
