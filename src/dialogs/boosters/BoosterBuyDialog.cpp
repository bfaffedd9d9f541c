/*
 * Runs a purchase of one booster: initialize() turns the booster's name into a catalogue item, and
 * the texts, the price and the reward are all read from that item. A tap on the buy button goes
 * either straight to buy() or through a promotion window whose cancel leads there too. The
 * controller then answers with successBuy(), which ends in close() when the reward effect is
 * complete, or with failBuy(), which makes another try possible. The coins panel and the frozen
 * panels are held by two members that closing releases.
 */
#include "dialogs/boosters/BoosterBuyDialog.h"

#include <fmt/format.h>

#include <stdexcept>

#include "dialogs/boosters/showLargeBoosterIcon.h"
#include "match3/board/LevelCounter.h"
#include "match3/boosters/BoosterNames.h"
#include "platform/util/Cc.h"
#include "player/M3Repository.h"
#include "player/UIEvent.h"
#include "player/analytics/vocabulary/CategoryBooster.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/analytics/vocabulary/CategoryPayments.h"
#include "player/billing/BillingItemManager.h"
#include "player/boosters/BuyBoostersController.h"
#include "player/dialogs/levelDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/dialogs/rewardDialogs.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "ui/elements/UIButton.h"
#include "widgets/rewards/RewardEffectsLayer.h"
#include "widgets/rewards/timesText.h"

namespace game::dialogs {

using display::Event;
using player::BOOSTER_SHOP_DIALOG;
using player::CategoryBooster;
using player::M3Repository;
using widgets::RewardEffectsLayer;

namespace {

// Boosters whose item id ends in 3; the others get an id that ends in 1.
constexpr std::string_view SOLD_IN_THREES[] = {"wand", "makeSuper", "makeIceCream", "explodeSquare"};

}  // namespace

const ClassInfo& BoosterBuyDialog::info() {
    static const ClassInfo info =
        ClassInfo::of<BoosterBuyDialog, DialogWindowScenery>("dialogs.BoosterBuyDialog")
            .bind(&BoosterBuyDialog::_buttonClose, "PopupCanvas.ButtonClose")
            .bind(&BoosterBuyDialog::_buttonBuy, "PopupCanvas.ButtonBuy")
            .bind(&BoosterBuyDialog::_tfTitle, "PopupCanvas.tfTitle.tfTitle")
            .bind(&BoosterBuyDialog::_tfDescr, "PopupCanvas.tfDescr.tfDescr")
            .bind(&BoosterBuyDialog::_tfCoinsCount, "PopupCanvas.tfCoinsCount.tfCoinsCount")
            .bind(&BoosterBuyDialog::_tfBoosterCount, "PopupCanvas.tfBoosterCount.tfBoosterCount")
            .bind(&BoosterBuyDialog::_containerBoosterImage, "PopupCanvas.ContainerBoosterImage");
    return info;
}

void BoosterBuyDialog::construct() {
    DialogWindowScenery::construct();
    _analyticsKey = "BoosterDialog";
    setTemplates({.socialLandscape = "PopupBuyBooster"});
}

const std::string& BoosterBuyDialog::boosterName() const {
    return params(BOOSTER_SHOP_DIALOG).boosterName;
}

void BoosterBuyDialog::initialize() {
    // The id carries the size of the pack: "wand" gives "b_wand_3", while a booster outside the
    // list gives an id such as "b_name_1".
    const std::string itemId =
        fmt::format("b_{}_{}", boosterName(), match3::BoosterNames::contains(SOLD_IN_THREES, boosterName()) ? 3 : 1);
    _item = player::BillingItemManager::getInstance().getItemById(itemId);
    // Stops before any listener is attached, since setContent() and the purchase read _item
    // without a check.
    if (!_item) {
        throw std::runtime_error("The catalogue has no item " + itemId);
    }
    _buttonBuy->addEventListener(Event::TRIGGERED, {this, &BoosterBuyDialog::onBuyClick});
    _buttonClose->addEventListener(Event::TRIGGERED, {this, &BoosterBuyDialog::closeClick});
    showLargeBoosterIcon(*this, *_containerBoosterImage, boosterName());
    setContent();
    player::CategoryPayments::getInstance().sendBuyBoosterEvent("Purchases:Boost:Dialog", /*isBoosterShop=*/true);
    showCoins(true);
}

void BoosterBuyDialog::setContent() {
    const int count = _item->getRewardCount(boosterName());
    // A price is kept as a reward with a negative amount, so a q of -900 is shown as 900.
    const int price = -_item->getPriceRewardItem().q;
    _tfTitle->setText(_item->title());
    _tfDescr->setText(_item->description());
    _tfBoosterCount->setText(count >= 1 ? widgets::timesText(count) : "");
    _tfCoinsCount->setText(std::to_string(price));
    _buttonBuy->setLabel(services::T::domainText("boosterShopDialog", "btnBuy", {{std::to_string(count)}}));
    // With no current level, or a level without a counter, the price is simply not recorded.
    const player::ILevelState* const level = player::ILevelState::current();
    if (match3::LevelCounter* const counter = level ? level->getCounter() : nullptr) {
        counter->setCounterValue("buyBoosterPrice_" + boosterName(), price);
    }
}

void BoosterBuyDialog::showCoins(bool areShown) {
    // Lives are left out, as only coins are spent here. The member keeps the hold on the panel,
    // and an empty Hold takes its place when the panel is to go.
    _coinsPanel = areShown ? RewardEffectsLayer::getInstance().showCoinsAndLifes(
                                 {.lifes = false, .place = std::string(BOOSTER_SHOP_DIALOG.id)})
                           : Hold();
}

void BoosterBuyDialog::updateVisibility(bool visible) {
    DialogWindowScenery::updateVisibility(visible);
    // A change of visibility can come before the item is found or after closing, and the panel
    // must not appear then.
    showCoins(visible && _item && !closed());
}

// Buying

void BoosterBuyDialog::onBuyClick(Event& /*event*/) {
    // Drops further taps during a purchase. The flag is set in buy() and cleared only by
    // failBuy().
    if (_isBuying) {
        return;
    }
    player::CategoryInterface::buttonClickDialog("btnClose");  // the name under which this tap has always been reported
    CategoryBooster::getInstance().buyBoosterSetPlace(player::isDialogOpen(player::GAME_LOSE_DIALOG.id)
                                                          ? CategoryBooster::Place::LoseDialog
                                                          : CategoryBooster::Place::Level);
    if (!needShowNewPlayerPromotion()) {
        buy();
        return;
    }
    // Cancelling the promotion goes on with the purchase the player asked for, while confirming it
    // closes this dialog.
    const auto promotion = make<player::NewPayerPromotionWindowParams>();
    promotion->onCancel = {this, &BoosterBuyDialog::buy};
    promotion->onConfirm = {this, &BoosterBuyDialog::close};
    player::openDialog(player::SALE_FREE_DIALOG, promotion, {.top = true});
}

bool BoosterBuyDialog::needShowNewPlayerPromotion() const {
    // At a price of 900, a player with 500 coins passes this test and one with exactly 900
    // doesn't; eligibility is looked at only when coins are short.
    return -_item->getPriceRewardItem().q > player::User::instance().currency().coins &&
           M3Repository::getInstance().socialUser.isEligiblePromo;
}

void BoosterBuyDialog::buy() {
    // The flag and the freeze come before the request, so that failBuy() undoes both even if the
    // answer comes at once.
    _isBuying = true;
    _frozenPanels = M3Repository::getInstance().freezePanels();
    player::BuyBoostersController::getInstance().buyBooster(_item, {this, &BoosterBuyDialog::successBuy},
                                                            {this, &BoosterBuyDialog::failBuy});
}

void BoosterBuyDialog::failBuy() {
    _isBuying = false;
    _frozenPanels.release();
}

/// The panels stay frozen until the boosters have landed.
void BoosterBuyDialog::successBuy() {
    // Listeners learn of the purchase before the reward effect starts. _isBuying stays true
    // meanwhile, so a second tap on the buy button still has no effect.
    eventDispatcher().dispatchEvent(player::UIEvent(player::UIEvent::BOOSTER_DIALOG_SUCCESS_BUY, boosterName()));
    RewardEffectsLayer::getInstance().showRewards(
        {{boosterName(), _item->getRewardCount(boosterName()), refTo(_containerBoosterImage)}},
        {.place = std::string(BOOSTER_SHOP_DIALOG.id), .onComplete = {this, &BoosterBuyDialog::close}});
}

// Closing

bool BoosterBuyDialog::onEscapeButtonClicked() {
    // During a purchase, and during the reward effect after it, escape leaves the dialog open,
    // though the result is true either way.
    if (!_isBuying) {
        close();
    }
    return true;
}

void BoosterBuyDialog::close() {
    // Called directly, so that the panels are let go before the base class starts to close.
    onDesrtoying();
    DialogWindowScenery::close();
}

void BoosterBuyDialog::onDesrtoying() {
    // Either hold may be empty by now: without a purchase nothing was frozen, and failBuy() has
    // already released its panels.
    _coinsPanel.release();
    _frozenPanels.release();
}

}  // namespace game::dialogs
