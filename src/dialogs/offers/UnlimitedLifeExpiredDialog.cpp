/*
 * Offers a new spell of unlimited lives, for real money or for coins. The offer is chosen once,
 * when the dialog is set up, and the texts, the price badge and the purchase all use that same
 * item. A successful purchase plays the reward effect and closes the dialog when the effect ends,
 * while a failed one closes it only if the player has already paid.
 */
#include "dialogs/offers/UnlimitedLifeExpiredDialog.h"

#include "platform/util/StringUtils.h"
#include "player/analytics/vocabulary/CategoryBooster.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/analytics/vocabulary/CategoryPayments.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItemManager.h"
#include "player/dialogs/BuyLifesWindowParams.h"
#include "player/dialogs/openDialog.h"
#include "player/social/SocialApi.h"
#include "player/time/TimeUtil.h"
#include "player/user/User.h"
#include "shell/config/ApplicationConfig.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

void UnlimitedLifeExpiredDialog::initialize() {
    const player::BillingItemManager& catalogue = player::BillingItemManager::getInstance();
    // The real money offer depends on the player's test group and shop profile. Without billing,
    // the offer priced in coins takes its place.
    _unlimitedLivesBillingItem =
        player::SocialApi::getInstance().isBillingSupported()
            ? catalogue.getUnlimitedLivesOffer(shell::ApplicationConfig::getInstance().testAB(),
                                               player::User::instance().shopProfileGroup())
            : catalogue.getUnlimitedLivesCoinsOffer();
    // An offer without rewards is refused too, because the description below reads the first
    // reward. Returning here also leaves the buttons without handlers.
    if (!_unlimitedLivesBillingItem || _unlimitedLivesBillingItem->rewards().empty()) {
        updateVisibility(false);
        close();
        return;
    }
    const player::BillingItem& item = *_unlimitedLivesBillingItem;
    translate("tfTitle.tfTitle", "title");
    const std::string description =
        StringUtils::replaceAll(text(item.isRealPayment() ? "text" : "textCoins"), "{{price}}", item.priceText());
    // The first reward's count is taken as seconds, so the offer's duration must come first in its
    // rewards.
    part<display::TextField>("tfDescr.tfDescr")
        .setText(StringUtils::replaceAll(description, "{{time}}",
                                         player::TimeUtil::secondToString(item.rewards().front().count)));
    part("OldPriceBg").setVisible(!item.isRealPayment());
    part("OldPriceBg").touchable = false;
    part<display::TextField>("OldPriceBg.tfCoinsCount.tfCoinsCount").setText(item.priceText());

    wireButton("ButtonExtend", "btnExtend", {this, &UnlimitedLifeExpiredDialog::onBuyUnlimitedClick});
    wireButton("ButtonCancel", "btnCancel", {this, &UnlimitedLifeExpiredDialog::onCloseClick});
    wireButton("ButtonClose", {}, {this, &UnlimitedLifeExpiredDialog::onCloseClick});
}

void UnlimitedLifeExpiredDialog::onBuyUnlimitedClick() {
    // A second tap during a purchase must not start another one.
    if (_purchase.isRunning()) {
        return;
    }
    // The analytics categories are filled in before buy(), so that they already describe this
    // purchase when it starts.
    player::CategoryPayments::getInstance().itemType = "Life";
    player::CategoryBooster::getInstance().isLife = true;
    _purchase.buy(_unlimitedLivesBillingItem, {this, &UnlimitedLifeExpiredDialog::onBought},
                  {this, &UnlimitedLifeExpiredDialog::onFail});
    player::CategoryInterface::buttonClickDialog("btnBuyUnlimited");
}

void UnlimitedLifeExpiredDialog::onBought(const player::BillingApiSuccessData& /*data*/) {
    // The player may have closed the dialog while the purchase was running, and then there is no
    // button for the effect to start from.
    if (!closed()) {
        widgets::RewardEffectsLayer::getInstance().showRewards(
            {{player::RewardNames::UNLIMITED_LIVES, 1, refTo(&part("ButtonExtend"))}},
            {.onComplete = {this, &UnlimitedLifeExpiredDialog::close}});
    }
}

/// Only a purchase that is paid, and comes when the server is back, needs a word.
void UnlimitedLifeExpiredDialog::onFail(std::string_view /*reason*/) {
    // After any other failure the dialog stays open with its offer.
    if (player::BillingApi::getInstance().isLastPurchasePaid()) {
        close();
        player::openDialog(player::PURCHASE_LIFE_FAILED_DIALOG, nullptr, {.top = true});
    }
}

// Escape comes through here as well, so both ways out are recorded as the same click.
void UnlimitedLifeExpiredDialog::onCloseClick() {
    player::CategoryInterface::buttonClickDialog("btnClose");
    close();
}

bool UnlimitedLifeExpiredDialog::onEscapeButtonClicked() {
    onCloseClick();
    return true;
}

}  // namespace game::dialogs
