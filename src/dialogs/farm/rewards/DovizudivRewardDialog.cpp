/*
 * Fills the common reward dialog with the rewards from its parameters and adds fireworks, a second
 * row and closing by a tap anywhere. The base class runs the sequence; the overrides here extend
 * its steps, so that the second row pops in and is settled together with the first.
 */
#include "dialogs/farm/rewards/DovizudivRewardDialog.h"

#include "farm/field/farmStateDialogs.h"
#include "platform/tween/Delayed.h"
#include "shell/config/ApplicationConfig.h"

namespace game::dialogs {

void DovizudivRewardDialog::initialize() {
    DovizudivFarmCommonRewardDialog::initialize();
    initTouch();
    // The fireworks start a little after the dialog is set up, and fireworks() itself checks that
    // it is still open.
    tween::Delayed::call(0.3, this, [this] { fireworks(); });
}

void DovizudivRewardDialog::initTexts() {
    const bool isMobile = shell::ApplicationConfig::getInstance().isMobile();
    setTfText("RewardBlockTop.tfTitle.tfTitle", text("title"));
    translate("tfDescr.tfDescr", "description");
    setTfText("BottomContinue.tfContinue.tfContinue",
              text(isMobile ? "click_to_continue_mobile" : "click_to_continue"));
}

player::RewardResults DovizudivRewardDialog::getRewardDrop() const {
    return params(farm::META_REWARD_DIALOG).rewardDrop;
}

void DovizudivRewardDialog::showContainer() {
    DovizudivFarmCommonRewardDialog::showContainer();
    popIn(secondRow());
}

void DovizudivRewardDialog::triggered() {
    // Touch goes off first, so that further taps do not reach the dialog during the flight.
    deactivateTouch();
    startClose();
}

void DovizudivRewardDialog::startClose() {
    // The base class settles only its own row. A repeated call does no harm here, as it writes the
    // same final values.
    endPopIn(secondRow());
    DovizudivFarmCommonRewardDialog::startClose();
}

widgets::RewardEffectsSettings DovizudivRewardDialog::getRewardEffectsSettings() const {
    return {.hideFloatingTextIfItemsMoreThan = 1,
            .maxParticlesForEachReward = 1,
            .flySpeedFactor = 2,
            .nextParticleDelayFactor = 0.5,
            .nextIconDelayFactor = 0.1,
            .nextRewardDelayFactor = 0.33,
            .finalAlpha = 0.2F,
            .finalParticleScaleFactor = 0.5F};
}

}  // namespace game::dialogs
