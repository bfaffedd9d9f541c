/*
 * Presents one special offer and hands over its rewards. The offer's price and rewards decide its
 * type, and the type decides which block is shown and what the close button does. Free offers go
 * through claim() and paid ones through getSale(); both end in showRewards(), whose effect closes
 * the dialog when it completes. _isTaking is shared by the two paths, so that neither can start
 * while a claim is under way or after the rewards have been shown. Each way out runs through
 * closeDialog(), which lets the opener continue.
 */
#include "dialogs/offers/WelcomeBackDialog.h"

#include <fmt/format.h>

#include <cmath>

#include "net/ApiConnector.h"
#include "player/M3Repository.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/analytics/vocabulary/CategoryPayments.h"
#include "player/billing/BillingAction.h"
#include "player/commands/Methods.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/PurchaseSuccessWindowParams.h"
#include "player/dialogs/openDialog.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "ui/elements/whenClicked.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

using player::RewardNames;
using services::T;

namespace {

constexpr const char* WELCOME_TEXTS = "welcomeBackDialog";

}  // namespace

const ClassInfo& WelcomeBackDialog::info() {
    using Self = WelcomeBackDialog;
    static const ClassInfo info =
        ClassInfo::of<Self, DialogWindowScenery>("dialogs.WelcomeBackDialog")
            .bind(&Self::_tfTitle, "PopupCanvas.tfTitle.tfTitle")
            .bind(&Self::_buttonClose, "PopupCanvas.ButtonClose")
            .bind(&Self::_cornerRibbon, "PopupCanvas.CornerRibbon")
            .bind(&Self::_giftBlock, "PopupCanvas.WelcomeGiftBlock")
            .bind(&Self::_heartIcon, "PopupCanvas.WelcomeGiftBlock.WelcomeHeartBig")
            .bind(&Self::_buttonGet, "PopupCanvas.WelcomeGiftBlock.ButtonGet")
            .bind(&Self::_saleBlock, "PopupCanvas.WelcomeSaleBlock")
            .bind(&Self::_containerSaleLivesCoins, "PopupCanvas.WelcomeSaleBlock.ContainerSaleLifesCoins")
            .bind(&Self::_containerSaleItems, "PopupCanvas.WelcomeSaleBlock.ContainerSaleItems")
            .bind(&Self::_oldPriceBlock, "PopupCanvas.WelcomeSaleBlock.OldPriceBlock")
            .bind(&Self::_buttonBuy, "PopupCanvas.WelcomeSaleBlock.ButtonBuy")
            .bind(&Self::_buttonSaleGet, "PopupCanvas.WelcomeSaleBlock.ButtonGet");
    return info;
}

void WelcomeBackDialog::construct() {
    DialogWindowWithBilling::construct();
    _analyticsKey = "WelcomeBackDialog";
    setTemplates({.socialLandscape = "PopupWelcomeBack"});
}

WelcomeBackDialog::Type WelcomeBackDialog::checkType(const player::BillingItem& item) {
    // The price is tested first, so a paid item that holds nothing but unlimited lives is still a
    // pack.
    if (item.getDbPrice() > 0) {
        return Type::PaidPack;
    }
    // Unlimited lives together with coins make two rewards, and so a free pack rather than a gift
    // of lives.
    return item.rewards().size() <= 1 && item.hasUnlimitedLife() ? Type::LivesGift : Type::FreePack;
}

void WelcomeBackDialog::initialize() {
    _action = params(player::WELCOME_BACK_DIALOG).action;
    _item = _action ? _action->itemInfo() : nullptr;
    // Without an item there is nothing to show, but closeDialog() still runs the opener's
    // callback, so whatever waits for this dialog goes on.
    if (!_item) {
        updateVisibility(false);
        closeDialog();
        return;
    }
    _type = checkType(*_item);
    _tfTitle->setText(offerText("title_"));
    _giftBlock->setVisible(_type == Type::LivesGift);
    _saleBlock->setVisible(_type != Type::LivesGift);
    _cornerRibbon->setVisible(_type == Type::PaidPack && _item->oldPrice() > 0);
    _type == Type::LivesGift ? setLivesState() : setPackState();

    ui::whenClicked(this, _buttonClose, [this] { onCloseClick(); });
    ui::whenClicked(this, _buttonGet, [this] { claim(); });
    ui::whenClicked(this, _buttonSaleGet, [this] { claim(); });
    ui::whenClicked(this, _buttonBuy, [this] { getSale(); });
}

// The action's type ends the key, so each type of action needs its own text for every prefix used
// here.
std::string WelcomeBackDialog::offerText(std::string_view prefix) const {
    return T::domainText(WELCOME_TEXTS, std::string(prefix) + _action->actionType());
}

void WelcomeBackDialog::setLivesState() {
    const int seconds = _item->getRewardCount(RewardNames::UNLIMITED_LIVES);
    // Whole hours only: 7200 seconds read as 2 with the plural word, and 5400 as 1 with the
    // singular.
    const int hours = seconds / 3600;
    setTfObjectText(_giftBlock->getTextField("tfTimer"),
                    fmt::format("{} {}", hours, T::domainText(WELCOME_TEXTS, hours < 2 ? "hour" : "hours")),
                    seconds >= 1);
    _giftBlock->setTfText("tfSaleDescr", offerText("txtLabelLife_"));
    _giftBlock->setTfText("tfFree", T::domainText("common", "free"));
    _buttonGet->setLabel(T::domainText("common", "get"));
}

void WelcomeBackDialog::setPackState() {
    const bool isFree = _type == Type::FreePack;
    _saleBlock->setTfText("tfSaleDescr", offerText(isFree ? "txtDescription_" : "txtDescriptionSale_"));
    _rewards.show(*_containerSaleLivesCoins, *_containerSaleItems, _item->rewards());
    // Both buttons sit in the sale block, and just one of them is visible: the first claims a free
    // pack, the second buys a paid one.
    _buttonSaleGet->setVisible(isFree);
    _buttonSaleGet->setLabel(T::domainText("common", "free"));
    _buttonBuy->setVisible(!isFree);
    _buttonBuy->setTfText("tfPrice", _item->priceText());
    _oldPriceBlock->setVisible(_item->oldPrice() > 0);
    // The check also keeps the division below from having a zero divisor.
    if (_item->oldPrice() > 0) {
        _saleBlock->setTfText("OldPriceBlock.tfOldPrice", _item->oldPriceTextWithoutCurrecy());
        // The cast avoids integer division, and adding 0.5 before floor() rounds to the nearest
        // whole: a price of 199 against 300 gives 33.67, shown as -34%.
        const double percent = (1 - static_cast<double>(_item->price()) / _item->oldPrice()) * 100;
        _cornerRibbon->setTfText("tfOffer", fmt::format("-{:.0f}%", std::floor(percent + 0.5)));
    }
}

void WelcomeBackDialog::claim() {
    // Tests and sets the flag in one step, so a second tap sends no second request. Only a refused
    // claim clears it again.
    if (std::exchange(_isTaking, true)) {
        return;
    }
    // Stays set even if the claim fails, so that the close button then closes the dialog instead
    // of claiming once more.
    _alreadyGetGift = true;
    player::CategoryInterface::buttonClickDialog(_type == Type::LivesGift ? "getLife" : "getGift");
    player::CategoryPayments::getInstance().itemType = "Actions";
    // An action made on the device needs no request to the server, so its rewards are shown at
    // once.
    if (_action->isMadeOnDevice()) {
        showRewards();
        return;
    }
    // The repository owns the callback, so that the player gets the gift also when the dialog has gone.
    const auto onReply = [dialog = Weak<WelcomeBackDialog>(refTo(this))](const Value& reply) {
        // The dialog is told before the user data changes, because showRewards() is called here
        // with areCounted false, which holds only until updateData() adds the gift. The weak
        // reference lets the reply arrive after the dialog has gone.
        if (const Ref<WelcomeBackDialog> self = dialog.lock()) {
            self->onClaimResponse(reply.has("response"));
        }
        if (reply.has("response")) {
            player::User::instance().updateData(reply["response"]);
        }
    };
    net::ApiConnector::getInstance().call(
        player::Methods::useSpecialOffer(_item->nameItem()),
        Delegate<void(const Value&)>::closure(&player::M3Repository::getInstance(), onReply));
}

void WelcomeBackDialog::onClaimResponse(bool isGranted) {
    if (isGranted) {
        showRewards();
    } else {
        // Must be cleared before the offline dialog gets claim() as its callback, or the retry
        // would return at once.
        _isTaking = false;
        player::ConnectDialog::showIfOffline({this, &WelcomeBackDialog::claim});
    }
}

void WelcomeBackDialog::getSale() {
    // The flag covers rewards already shown, and isRunning() a purchase that is still waiting for
    // its result.
    if (_isTaking || _purchase.isRunning()) {
        return;
    }
    player::CategoryInterface::buttonClickDialog("getSale");
    player::CategoryPayments::getInstance().itemType = "Actions";
    if (_action->isMadeOnDevice()) {
        showRewards();
    } else {
        _purchase.buy(_item, {this, &WelcomeBackDialog::onBought}, {this, &WelcomeBackDialog::failBuy});
    }
}

// The offer stays open under the message, and since _isTaking was not set, the player can try to
// buy again.
void WelcomeBackDialog::failBuy(std::string_view /*reason*/) {
    player::openDialog(player::PURCHASE_FAILED_DIALOG, nullptr, {.top = true});
}

void WelcomeBackDialog::showRewards(bool areCounted) {
    // Set before the check for a closed dialog, and also for purchases, which do not set it
    // themselves. From here on the buttons cannot take the offer twice.
    _isTaking = true;
    if (closed()) {
        return;
    }
    using Flights = widgets::RewardEffectsLayer::Rewards;
    const bool isLives = _type == Type::LivesGift;
    widgets::RewardEffectsLayer::getInstance().showRewards(
        isLives ? Flights{{RewardNames::UNLIMITED_LIVES, 1, refTo(_heartIcon)}} : _rewards.flights(),
        {.panelsUpdated = !isLives && !areCounted, .onComplete = {this, &WelcomeBackDialog::closeDialog}});
}

void WelcomeBackDialog::onCloseClick() {
    // A paid pack is never bought by closing. A free offer is claimed by the first tap, and a
    // later tap closes the dialog even if the claim failed or is still waiting.
    _type == Type::PaidPack || _alreadyGetGift ? closeDialog() : claim();
}

void WelcomeBackDialog::closeDialog() {
    // The close button and the end of the reward effect can both lead here, and the opener's
    // callback must run once.
    if (closed()) {
        return;
    }
    player::WelcomeBackWindowParams& offer = params(player::WELCOME_BACK_DIALOG);
    if (offer.isLast) {
        player::User::instance().updateUserIfNeed();
    }
    // The callback is taken out of the parameters before it is called, so it cannot run again from
    // there.
    std::exchange(offer.callback, {})();
    close();
}

}  // namespace game::dialogs
