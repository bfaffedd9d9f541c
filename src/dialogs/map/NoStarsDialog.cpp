#include "dialogs/map/NoStarsDialog.h"

#include "dialogs/map/earnStars.h"
#include "platform/util/StringUtils.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItemManager.h"
#include "player/billing/creditPurchase.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/PurchaseSuccessWindowParams.h"
#include "player/dialogs/openDialog.h"
#include "player/locations/LocationFactory.h"
#include "player/social/SocialApi.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/dialogs/DialogManager.h"

namespace game::dialogs {

using display::Event;
using player::NO_STARS_DIALOG;
using services::T;

const ClassInfo& NoStarsDialog::info() {
    static const ClassInfo info = ClassInfo::of<NoStarsDialog, DialogWindowWithBilling>("dialogs.NoStarsDialog")
                                      .bind(&NoStarsDialog::_tfTitle, "PopupCanvas.tfTitle.tfTitle")
                                      .bind(&NoStarsDialog::_tfDescr, "PopupCanvas.tfDescr.tfDescr")
                                      .bind(&NoStarsDialog::_tfDescrBuy, "PopupCanvas.tfDescrBuy.tfDescrBuy")
                                      .bind(&NoStarsDialog::_stars, "PopupCanvas.StarsBlock")
                                      .bind(&NoStarsDialog::_coinsBlock, "PopupCanvas.CoinsBlock")
                                      .bind(&NoStarsDialog::_buttonClose, "PopupCanvas.ButtonClose")
                                      .bind(&NoStarsDialog::_buttonEpisode, "PopupCanvas.ButtonEpisode")
                                      .bind(&NoStarsDialog::_buttonBuy, "PopupCanvas.ButtonBuy");
    return info;
}

void NoStarsDialog::construct() {
    DialogWindowWithBilling::construct();
    _allowOffline = true;
    setTemplates({.socialLandscape = "noStarsDialog"});
}

Ref<const match3::LocationData> NoStarsDialog::parentLocation() const {
    const match3::LocationManager& locations = match3::LocationManager::getInstance();
    return locations.getLocationById(
        locations.getLocationById(params(NO_STARS_DIALOG).bonusLocation)->parentLocation());
}

void NoStarsDialog::initialize() {
    constexpr const char* TEXTS = "noStarsDialog";
    _stars->setStars(params(NO_STARS_DIALOG));
    _tfTitle->setText(T::domainText(TEXTS, "txtTitle"));
    _tfDescr->setText(
        StringUtils::replaceAll(T::domainText(TEXTS, "txtStars"), "{{levels}}", levelRangeOf(*parentLocation())));
    _tfDescrBuy->setText(StringUtils::replaceAll(T::domainText(TEXTS, "txtDescription"), "{{title}}",
                                                 player::LocationFactory::getLocationTitle(*parentLocation())));
    _buttonEpisode->setLabel(T::domainText(TEXTS, "btnStars"));
    _buttonClose->addEventListener(Event::TRIGGERED, {this, &NoStarsDialog::onCloseClick});
    _buttonEpisode->addEventListener(Event::TRIGGERED, {this, &NoStarsDialog::onStarsClick});
    _buttonBuy->addEventListener(Event::TRIGGERED, {this, &NoStarsDialog::onBuy});
    _hearingPayments = player::BillingApi::getInstance().listen(player::BillingApi::ORDER_CREDITED,
                                                                {this, &NoStarsDialog::onPaymentCredited});
    showOffer();
}

/// The way in costs money where there is a store, and coins elsewhere.
void NoStarsDialog::showOffer() {
    const player::BillingItemManager& catalogue = player::BillingItemManager::getInstance();
    if (!player::SocialApi::getInstance().isBillingSupported()) {
        _billingItem = catalogue.getBonusLocationCoinsOffer();
    } else if (!_isBillingOffline) {
        _billingItem = catalogue.getBonusLocationOffer(shell::ApplicationConfig::getInstance().testAB(),
                                                       player::User::instance().shopProfileGroup());
    }
    const bool costsMoney = _billingItem && _billingItem->isRealPayment();
    _buttonBuy->setLabel(costsMoney ? _billingItem->priceText() : T::domainText("common", "buy"));
    _coinsBlock->setVisible(_billingItem && !costsMoney);
    _coinsBlock->touchable = false;
    if (_billingItem) {
        _coinsBlock->setTfText("tfCoinsCount.tfCoinsCount", _billingItem->priceText());
    }
}

void NoStarsDialog::completeTweenOpen() {
    DialogWindowWithBilling::completeTweenOpen();
    _stars->animate();
}

void NoStarsDialog::onBuy(Event& /*event*/) {
    if (player::M3User::instance().findLocation(params(NO_STARS_DIALOG).bonusLocation)) {  // it has opened meanwhile
        close();
        params(NO_STARS_DIALOG).onSuccessCallback(params(NO_STARS_DIALOG).bonusLocation);
        return;
    }
    if (_billingItem) {
        _billingItem->addClientParam(player::BONUS_LOCATION_PARAM, params(NO_STARS_DIALOG).bonusLocation);
        _purchase.buy(_billingItem, {this, &NoStarsDialog::onSuccess}, {this, &NoStarsDialog::onFail});
        return;
    }
    // This dialog is gone by the time that the player answers, so the manager owns the way back.
    const auto reopen = Delegate<void()>::closure(
        &ui::DialogManager::getInstance(),
        [stars = refTo(&params(NO_STARS_DIALOG))] { player::openDialog(NO_STARS_DIALOG, stars, {.top = true}); });
    close();
    player::ConnectDialog::show(reopen, reopen);
}

/// Closes without its opener when an earlier payment, which was on its way, has opened this location.
void NoStarsDialog::onPaymentCredited(events::Event& /*event*/) {
    if (!_purchase.isRunning() && player::M3User::instance().findLocation(params(NO_STARS_DIALOG).bonusLocation)) {
        close();
    }
}

/// An earlier payment that was on its way has opened the location that it was made for.
void NoStarsDialog::onSuccess(const player::BillingApiSuccessData& data) {
    close();
    params(NO_STARS_DIALOG).onSuccessCallback(data.item->getClientParam(player::BONUS_LOCATION_PARAM).asInt());
}

/// A player who lacked coins has been to the coin shop, and nothing has failed.
void NoStarsDialog::onFail(std::string_view reason) {
    if (reason == player::BillingFailure::CANCEL || reason == player::BillingFailure::ERROR) {
        player::openDialog(player::PURCHASE_FAILED_DIALOG, nullptr, {.top = true});
    }
}

void NoStarsDialog::onStarsClick(Event& /*event*/) {
    goToEarnStars(parentLocation());
}

}  // namespace game::dialogs
