/*
 * Fills a sale window from the player's current billing action and runs the purchase of its item.
 * initialize() picks the texts and the picture by season, starts the countdown and lays out the
 * stages, rewards and prices. A click on the buy button starts _purchase; a billing confirmation
 * that comes while it runs freezes the panels. Success flies the rewards and then closes the
 * window, while failure lifts the freeze and lets the player try again. The countdown, the
 * listener and the freeze are held in members, which both close() and dispose() let go.
 */
#include "dialogs/offers/ActionManyStatesDialog.h"

#include <fmt/format.h>

#include "player/M3Repository.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/analytics/vocabulary/CategoryPayments.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/billing/BillingApi.h"
#include "player/dialogs/PurchaseSuccessWindowParams.h"
#include "player/dialogs/openDialog.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "ui/elements/whenClicked.h"
#include "ui/images/ImageLoader.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

using services::T;

namespace {

constexpr const char* UNIVERSAL_SEASON = "Universal";

// "Universal" gives "actionUniversalDialog".
std::string saleDomain(std::string_view season) {
    return fmt::format("action{}Dialog", season);
}

}  // namespace

const ClassInfo& ActionManyStatesDialog::info() {
    using Self = ActionManyStatesDialog;
    static const ClassInfo info =
        ClassInfo::of<Self, DialogWindowScenery>("dialogs.ActionManyStatesDialog")
            .bind(&Self::_buttonClose, "PopupCanvas.ButtonClose")
            .bind(&Self::_buttonBuy, "PopupCanvas.ButtonBuy")
            .bind(&Self::_tfTitle, "PopupCanvas.tfTitle.tfTitle")
            .bind(&Self::_tfSaleDescr, "PopupCanvas.tfSaleDescr.tfSaleDescr")
            .bind(&Self::_timerBlock, "PopupCanvas.TimerSaleBlock")
            .bind(&Self::_tfTimer, "PopupCanvas.TimerSaleBlock.tfTimer")
            .bind(&Self::_oldPriceBlock, "PopupCanvas.OldPriceBlock")
            .bind(&Self::_tfOldPrice, "PopupCanvas.OldPriceBlock.tfOldPrice")
            .bind(&Self::_tfNewPrice, "PopupCanvas.ButtonBuy.tfPrice")
            .bind(&Self::_saleBadge, "PopupCanvas.PopupSaleBadge")
            .bind(&Self::_saleBadgeShort, "PopupCanvas.PopupSaleBadgeShort")
            .bind(&Self::_containerLifeCoins, "PopupCanvas.ContainerSaleLifesCoins")
            .bind(&Self::_containerSaleItems, "PopupCanvas.ContainerSaleItems")
            .bind(&Self::_containerSaleStage, "PopupCanvas.MainBgPopupSale.ContainerSaleStage_1");
    return info;
}

void ActionManyStatesDialog::construct() {
    DialogWindowWithBilling::construct();
    setTemplates({.socialLandscape = "PopupSale"});
}

/// A season that this version of the game doesn't know looks like a universal sale.
std::string ActionManyStatesDialog::season() const {
    // A season counts as known once its text domain has a title. The picture isn't checked, so a
    // season with a title needs its SaleArtImage.png as well.
    const bool isKnown = T::existsId(T::createIdForDomain(saleDomain(_action->actionType()), "txtTitle"));
    return isKnown ? _action->actionType() : UNIVERSAL_SEASON;
}

std::string UniversalActionDialog::season() const {
    return UNIVERSAL_SEASON;
}

// Needs a current action, which is read at once. The item may be null: then the stages are hidden,
// the prices stay unset, and completeTweenOpen() closes the window.
void ActionManyStatesDialog::initialize() {
    _action = player::User::instance().billingAction();
    _actionBillingItem = _action->itemInfo();
    _analyticsKey = "Action" + _action->actionType() + "Dialog";
    ui::whenClicked(this, _buttonClose, [this] { close(); });
    ui::whenClicked(this, _buttonBuy, [this] { onBuyClick(); });
    _hearingPayments = eventDispatcher().listen(player::BillingApi::BILLING_CONFIRM,
                                                {this, &ActionManyStatesDialog::onBillingConfirm});

    _tfTitle->setText(T::domainText(saleDomain(season()), "txtTitle"));
    _tfSaleDescr->setText(T::domainText(saleDomain(season()), "txtDescription"));
    const auto art = make<ui::ImageLoader>("misc/actionsResources/Actions/" + season() + "/SaleArtImage.png");
    art->alignImagePivot("center", "bottom");
    _containerSaleStage->addChild(art);

    // An expiry of 0 or less stands for a sale without an end: no timer block, no countdown, and
    // the short badge in setContent(). The three tests have to agree.
    _timerBlock->setVisible(_action->expires() > 0);
    if (_action->expires() > 0) {
        _countdown = make<widgets::Countdown>(
            *_tfTimer, _action->expires(), Delegate<void()>(this, &ActionManyStatesDialog::setTimeEnded),
            [](int seconds) { return player::TimeUtil::formatDynamicDate(seconds, T::currentLang().value_or("en")); });
    }
    // The base stage() reads through the item, so it may only be called when there is one.
    showStages(_actionBillingItem ? stage() : 0);
    if (_actionBillingItem) {
        setContent();
    }
}

void ActionManyStatesDialog::showStages(int count) const {
    // A count of 2 shows the pictures 1 and 2 and hides 3; a count of 0 hides all three.
    for (int number = 1; number <= 3; ++number) {
        setVisibleIfPresent(getElement(fmt::format("PopupCanvas.ContainerSaleStage_{}", number)), number <= count);
    }
}

void ActionManyStatesDialog::setContent() {
    const player::BillingItem& item = *_actionBillingItem;
    _rewards.show(*_containerLifeCoins, *_containerSaleItems, item.rewards());
    _tfNewPrice->setText(item.priceText());
    _tfOldPrice->setText(item.oldPriceTextWithoutCurrecy());
    _oldPriceBlock->setVisible(item.oldPrice() > 0);

    // One of the two badges is always shown; without an old price it only says that this is a sale.
    const std::string sale = T::domainText("common", "action");
    // With an old price and a discount of 30 the badge reads "-30%" and tfSale holds the word for
    // a sale. Without an old price the word takes the place of the percentage, and tfSale is
    // emptied so that it isn't shown twice.
    const std::string label = item.oldPrice() > 0 ? fmt::format("-{}%", item.discount()) : sale;
    setTfText("PopupCanvas.PopupSaleBadge.tfSalePercent", label);
    setTfText("PopupCanvas.PopupSaleBadge.tfSale", item.oldPrice() > 0 ? sale : "");
    setTfText("PopupCanvas.PopupSaleBadgeShort.tfSalePercent", label);
    _saleBadge->setVisible(_action->expires() > 0);
    _saleBadgeShort->setVisible(_action->expires() <= 0);
}

void ActionManyStatesDialog::completeTweenOpen() {
    DialogWindowWithBilling::completeTweenOpen();
    // Without an item initialize() leaves the window open; it is closed here, once the opening
    // tween has ended.
    if (!_actionBillingItem) {
        close();
    }
}

void ActionManyStatesDialog::setTimeEnded() {
    // Only the timer block goes; the window and its buy button stay.
    _timerBlock->setVisible(false);
}

void ActionManyStatesDialog::onBuyClick() {
    // _isBought covers the time after the purchase has ended, while the rewards still fly and the
    // button is still there. Without it a click then would start a second purchase.
    if (_purchase.isRunning() || _isBought) {
        return;
    }
    player::CategoryInterface::buttonClickDialog("btnBuy");
    player::CategoryPayments::getInstance().itemType = "Actions";
    _purchase.buy(_actionBillingItem, {this, &ActionManyStatesDialog::successBuy},
                  {this, &ActionManyStatesDialog::failBuy});
}

/// The panels keep their old counts until the rewards fly.
void ActionManyStatesDialog::onBillingConfirm(events::Event& /*event*/) {
    // Only a purchase started from this window freezes the panels, and a repeated event keeps the
    // hold that is already there.
    if (_purchase.isRunning() && !_panelsFrozen) {
        _panelsFrozen = player::M3Repository::getInstance().freezePanels();
    }
}

void ActionManyStatesDialog::successBuy(const player::BillingApiSuccessData& /*data*/) {
    // Set ahead of the test for a closed window, so that the purchase is on record either way.
    _isBought = true;
    _countdown = nullptr;
    // The player may close the window while the purchase runs. The rewards then have no window to
    // fly from, and this ends without tracking them.
    if (closed()) {
        return;
    }
    player::User::instance().updateUserIfNeed();
    player::FirebaseEventSender::trackRewards("action", _actionBillingItem->rewards());
    // close() runs when the flights are over, and with it the freeze of the panels ends.
    widgets::RewardEffectsLayer::getInstance().showRewards(_rewards.flights(),
                                                           {.onComplete = {this, &ActionManyStatesDialog::close}});
}

void ActionManyStatesDialog::failBuy(std::string_view /*reason*/) {
    // No rewards will fly, so the panels needn't wait for them. _isBought is still false, which
    // leaves the buy button usable.
    _panelsFrozen.release();
    player::openDialog(player::PURCHASE_FAILED_DIALOG, nullptr, {.top = true});
}

void ActionManyStatesDialog::close() {
    // The close button can be pressed while the rewards fly; their onComplete then calls close()
    // again, and that second call must do nothing.
    if (closed()) {
        return;
    }
    player::User::instance().updateUserIfNeed();
    _countdown = nullptr;
    _hearingPayments.release();
    _panelsFrozen.release();
    DialogWindowWithBilling::close();
}

void ActionManyStatesDialog::dispose() {
    // Repeats the releases of close(), for a window that is disposed of without having been
    // closed.
    _countdown = nullptr;
    _hearingPayments.release();
    _panelsFrozen.release();
    DialogWindowWithBilling::dispose();
}

}  // namespace game::dialogs
