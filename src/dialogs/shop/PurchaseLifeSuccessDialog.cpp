/*
 * Ties its steps to the dialog's tweens: the reward flies once the opening ends, the end of the
 * flight closes the dialog, and the opener's callback waits for the closing to end.
 */
#include "dialogs/shop/PurchaseLifeSuccessDialog.h"

#include "player/dialogs/BuyLifesWindowParams.h"
#include "player/user/M3User.h"
#include "services/sound/SoundManager.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

void PurchaseLifeSuccessDialog::initialize() {
    translate("MainBgPopup.tfTitle", "txtTitle");
    translate("tfDescr.tfDescr", "txtLabel");
    wireButton("ButtonClose");
    wireButton("ButtonContinue", "btnOk");
}

void PurchaseLifeSuccessDialog::completeTweenOpen() {
    NoticeDialog::completeTweenOpen();
    widgets::RewardEffectsLayer::getInstance().showRewards(
        {{player::RewardNames::UNLIMITED_LIVES, 1, refTo(&part("LifesUnlimSuccess"))}},
        {.onComplete = {this, &PurchaseLifeSuccessDialog::close}});
    services::SoundManager::getInstance()->playSound("buy_heart");
}

void PurchaseLifeSuccessDialog::completeTweenClose() {
    // Taken before the base call, so that this shared pointer keeps the opener's parameters alive
    // whatever the base does with the dialog.
    const auto opener = std::dynamic_pointer_cast<player::BuyLifesWindowParams>(_params);
    NoticeDialog::completeTweenClose();
    if (opener && player::M3User::instance().lives().canPlay()) {
        // The callback is removed from the parameters before it runs, so it can't be run from them
        // twice.
        std::exchange(opener->onSuccess, nullptr)();
    }
}

}  // namespace game::dialogs
