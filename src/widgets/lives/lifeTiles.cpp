/*
 * Fills the tiles through which a player gets lives: a refill, unlimited lives for a time, and a
 * request to friends. Each info() ties the children of a template to member pointers, which start
 * as null and are used here without a check, so setContent and onUIInitialized need the binding
 * done first. The two selling tiles keep no item and no state of the lives. They draw what
 * setContent is given, and have to be given it again when either changes. The asking tile sets
 * itself up and handles its own tap.
 */
#include "widgets/lives/lifeTiles.h"

#include "platform/util/StringUtils.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/dialogs/FriendsListParams.h"
#include "player/social/SocialApi.h"
#include "player/social/gifts/GiftHelper.h"
#include "player/time/TimeUtil.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"

namespace game::widgets {

using player::BillingItem;
using services::T;

namespace {

constexpr const char* LIVES_TEXTS = "shopLife";

// The sign is turned for display: a stored -50 becomes "50".
std::string coinsPriceOf(const BillingItem& item) {
    return std::to_string(-item.getPriceRewardItem().q);
}

}  // namespace

// The members of LifeOfferTile are protected, so C++ lets this class form pointers to them only
// through its own name, as in BuyLifeTile::_buttonBuy.
const ClassInfo& BuyLifeTile::info() {
    static const ClassInfo info = ClassInfo::of<BuyLifeTile, UIElement>("widgets.BuyLifeTile")
                                      .bind(&BuyLifeTile::_tfText, "tfText")
                                      .bind(&BuyLifeTile::_tfRefill, "tfRefill")
                                      .bind(&BuyLifeTile::_tfCoinsCount, "tfCoinsCount")
                                      .bind(&BuyLifeTile::_coinIcon, "CoinIcon")
                                      .bind(&BuyLifeTile::_buttonBuy, "ButtonBuy")
                                      .bind(&BuyLifeTile::_heartIcon, "FullLivesIcon");
    return info;
}

// Full lives win over the item: they show the "full" text and hide the refill text and the coins.
// Otherwise an item with a stored price of -50 coins shows "50", the coin and the "buy" label,
// while one for real money has its price on the button and no coins.
void BuyLifeTile::setContent(const BillingItem* item, bool full) {
    const bool costsMoney = item && item->isRealPayment();
    const bool showsCoins = item && !costsMoney && !full;
    setTfObjectText(_tfText, T::domainText(LIVES_TEXTS, "txtFull"), full);
    setTfObjectText(_tfRefill, T::domainText(LIVES_TEXTS, "txtRefill"), !full);
    setTfObjectText(_tfCoinsCount, showsCoins ? coinsPriceOf(*item) : "", showsCoins);
    _coinIcon->setVisible(showsCoins);
    // costsMoney is true only when there is an item, so the pointer needs no further test here.
    _buttonBuy->setLabel(costsMoney ? item->priceText() : T::domainText("common", "buy"));
    // The button is touched only when its state differs, so a second call with the same values
    // doesn't set it again.
    if (const bool canBuy = item && !full; canBuy != _buttonBuy->enabled()) {
        _buttonBuy->setEnabled(canBuy);
    }
}

const ClassInfo& BuyUnlimitedLifeTile::info() {
    static const ClassInfo info =
        ClassInfo::of<BuyUnlimitedLifeTile, UIElement>("widgets.BuyUnlimitedLifeTile")
            .bind(&BuyUnlimitedLifeTile::_tfText, "tfText")
            .bind(&BuyUnlimitedLifeTile::_buttonBuy, "ButtonBuy")
            .bind(&BuyUnlimitedLifeTile::_coinsBlock, "CoinsBlock")
            .bind(&BuyUnlimitedLifeTile::_tfCoinsCount, "CoinsBlock.tfCoinsCount.tfCoinsCount")
            .bind(&BuyUnlimitedLifeTile::_heartIcon, "UnlimLivesIcon");
    return info;
}

// Unlike the refill, this offer can be bought at any time; haveUnlim changes only the wording,
// from buying to extending.
void BuyUnlimitedLifeTile::setContent(const BillingItem& item, bool haveUnlim) {
    _buttonBuy->setTfText("tfPrice", item.isRealPayment() ? item.priceText() : T::domainText("common", "buy"));
    _coinsBlock->setVisible(!item.isRealPayment());
    // The block takes no touches itself, so it can't catch a tap meant for what lies under it.
    _coinsBlock->touchable = false;
    // The count is written for a money item too, but it sits inside the coins block, which is
    // hidden then.
    _tfCoinsCount->setText(coinsPriceOf(item));
    // The reward's count is a number of seconds, which becomes readable text and replaces the mark
    // {{time}} in the translation.
    const std::string time =
        player::TimeUtil::secondToString(item.getRewardCount(player::RewardNames::UNLIMITED_LIVES));
    _tfText->setText(StringUtils::replaceAll(T::domainText(LIVES_TEXTS, haveUnlim ? "extendUnlimited" : "buyUnlimited"),
                                             "{{time}}", time));
}

const ClassInfo& AskLifeTile::info() {
    static const ClassInfo info = ClassInfo::of<AskLifeTile, UIElement>("widgets.AskLifeTile")
                                      .bind(&AskLifeTile::_tfText, "tfText")
                                      .bind(&AskLifeTile::_buttonAsk, "ButtonAsk")
                                      .bind(&AskLifeTile::_buttonFBConnect, "ButtonFbConnect");
    return info;
}

void AskLifeTile::onUIInitialized() {
    _tfText->setText(T::domainText(LIVES_TEXTS, "txtAsk"));
    _buttonAsk->setLabel(T::domainText(LIVES_TEXTS, "btnAskLabel"));
    _buttonAsk->addEventListener(display::Event::TRIGGERED, {this, &AskLifeTile::onAskClick});
    // Closing the connect dialog runs the choice of button again, so a login made there brings up
    // the ask button.
    _buttonFBConnect->setLogInOutParameters(true, false)
        .setConnectDialogCloseCallback({this, &AskLifeTile::updateUIForMobileFacebook});
    updateUIForMobileFacebook();
}

// Exactly one of the two buttons is visible after this. Off mobile it is the ask button, whether
// or not the player is logged in.
void AskLifeTile::updateUIForMobileFacebook() {
    const bool mustLogIn =
        shell::ApplicationConfig::getInstance().isMobile() && !player::SocialApi::getInstance().isLoginedIn();
    _buttonFBConnect->setVisible(mustLogIn);
    _buttonAsk->setVisible(!mustLogIn);
}

void AskLifeTile::onAskClick(display::Event& /*event*/) {
    player::CategoryInterface::buttonClickDialog("btnAsk_ask");
    const auto params = make<player::FriendsListParams>();
    params->requestId = player::RewardNames::LIFE;
    params->reference = "ask";
    player::GiftHelper::getInstance().openFriendListDialog(params);
}

}  // namespace game::widgets
