/*
 * Sells lives and passes the good news to whoever opened the window. The set-up first settles the
 * opener, the items and the video offer, because the choice of template depends on them, and then
 * listens for clicks and for changes of the user, which redraw the tiles. A purchase or a watched
 * video ends either in a heart flying to the lives panel, whose landing calls the opener, or in a
 * separate success dialog that receives the opener. Closing and disposing both let go of the
 * panels and the effect.
 */
#include "dialogs/shop/BuyLifeDialog.h"

#include "player/M3Repository.h"
#include "player/analytics/vocabulary/CategoryBooster.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/analytics/vocabulary/CategoryPayments.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/billing/BillingItemManager.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/social/SocialApi.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"
#include "services/text/T.h"
#include "shell/config/ApplicationConfig.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::dialogs {

using display::Event;
using player::BillingItem;
using player::M3User;
using services::T;

namespace {

/// The offer of unlimited lives; null if none can be bought now.
Ref<BillingItem> findUnlimitedLivesOffer() {
    const player::BillingItemManager& catalogue = player::BillingItemManager::getInstance();
    const player::SocialApi& store = player::SocialApi::getInstance();
    // Three cases: without billing the offer is the one for coins; with billing that is ready it
    // depends on the test group and the shop's profile group; with billing that is not ready yet
    // there is none.
    if (!store.isBillingSupported()) {
        return catalogue.getUnlimitedLivesCoinsOffer();
    }
    return store.isBillingReady() ? catalogue.getUnlimitedLivesOffer(shell::ApplicationConfig::getInstance().testAB(),
                                                                     player::User::instance().shopProfileGroup())
                                  : nullptr;
}

}  // namespace

const ClassInfo& BuyLifeDialog::info() {
    static const ClassInfo info =
        ClassInfo::of<BuyLifeDialog, DialogWindowScenery>("dialogs.BuyLifeDialog")
            .bind(&BuyLifeDialog::_canvas, "PopupCanvas")
            .bind(&BuyLifeDialog::_bg, "PopupCanvas.MainBgPopup.PopupBg")
            .bind(&BuyLifeDialog::_tfTitle, "PopupCanvas.tfTitle.tfTitle")
            .bind(&BuyLifeDialog::_buttonClose, "PopupCanvas.ButtonClose")
            .bind(&BuyLifeDialog::_askLifeTile, "PopupCanvas.BlockGetLives")
            .bind(&BuyLifeDialog::_buyLifeTile, "PopupCanvas.BlockBuyLives")
            .bind(&BuyLifeDialog::_buyUnlimitedLifeTile, "PopupCanvas.BlockUnlimLives", ClassInfo::Need::Optional)
            .bind(&BuyLifeDialog::_blockFreeLives, "PopupCanvas.BlockFreeLives")
            .bind(&BuyLifeDialog::_buttonVideo, "PopupCanvas.BlockFreeLives.ButtonVideo")
            .bind(&BuyLifeDialog::_buttonVideoUnlim, "PopupCanvas.BlockFreeLives.ButtonVideoUnlim")
            .bind(&BuyLifeDialog::_heartVideoLives, "PopupCanvas.BlockFreeLives.ButtonVideo.VideoLivesIcon");
    return info;
}

void BuyLifeDialog::initialize() {
    // Missing parameters, or those of another type, are replaced with blank ones, so the other
    // methods can use _opener without a null test.
    _opener = std::dynamic_pointer_cast<player::BuyLifesWindowParams>(_params);
    if (!_opener) {
        _opener = make<player::BuyLifesWindowParams>();
    }
    _item = player::BillingItemManager::getInstance().getLifeResporeItem();
    // An item to restore takes precedence over whatever is on sale now.
    _unlimitedLivesBillingItem = _opener->restoreItem ? _opener->restoreItem : findUnlimitedLivesOffer();
    _video->offer();
    // The template is chosen here and not in construct, as it depends on whether there is an
    // unlimited offer. The elements bound from it may be used only after this call.
    setTemplates(_unlimitedLivesBillingItem ? ui::TemplateVariants::both("PopupBuyLifes")
                                            : ui::TemplateVariants{.socialLandscape = "PopupBuyLifesDouble"});
    if (disposed()) {
        return;  // the template is broken
    }
    _blockFreeLives->setTfText("tfFreeLives", T::domainText("shopLife", "freeLives"));
    listenToButtons();
    for (const char* const type : {player::UserEvent::USER_UPDATED, player::UserEvent::USER_LIFE_TIME_CHANGED}) {
        _hearingTheUser.push_back(
            player::M3Repository::getInstance().listen(type, {this, &BuyLifeDialog::onUserUpdated}));
    }
    updateUI();
}

void BuyLifeDialog::listenToButtons() {
    _buttonClose->addEventListener(Event::TRIGGERED, {this, &BuyLifeDialog::onCloseClick});
    _buyLifeTile->buttonBuy().addEventListener(Event::TRIGGERED, {this, &BuyLifeDialog::onBuyClick});
    if (_buyUnlimitedLifeTile) {
        _buyUnlimitedLifeTile->buttonBuy().addEventListener(Event::TRIGGERED,
                                                            {this, &BuyLifeDialog::onBuyUnlimitedClick});
    }
    // Both buttons get the same label and handler, since checkAdsVisible shows just the one that
    // fits the video's reward.
    for (ui::UIButton* const button : {_buttonVideo, _buttonVideoUnlim}) {
        button->setLabel(T::domainText("common", "for_movie_adv"));
        button->addEventListener(Event::TRIGGERED, {this, &BuyLifeDialog::onVideoClick});
    }
}

void BuyLifeDialog::completeTweenOpen() {
    DialogWindowScenery::completeTweenOpen();
    // A restored item has been paid for already, so no purchase is started. It joins the path of a
    // fresh one, after the opening animation.
    if (_opener->restoreItem) {
        onUnlimitedBought({_opener->restoreItem, {}});
    }
}

// What it shows.

void BuyLifeDialog::updateUI() {
    const player::UserLives& lives = M3User::instance().lives();
    _tfTitle->setText(T::domainText("shopLife", lives.canPlay() ? "txtTitle" : "txtTitleOutOfLives"));
    // The flag is true when a refill would bring nothing: at 5 lives of 5, say, or while unlimited
    // lives last.
    _buyLifeTile->setContent(_item.get(), lives.lives() >= lives.maxLives() || lives.hasUnlimitedLife());
    // The item is dereferenced whenever the tile exists. The template used without an offer must
    // therefore not contain BlockUnlimLives.
    if (_buyUnlimitedLifeTile) {
        _buyUnlimitedLifeTile->setContent(*_unlimitedLivesBillingItem, lives.hasUnlimitedLife());
    }
    checkAdsVisible();
}

void BuyLifeDialog::onTemplateChanged() {
    // The height before any shortening. checkAdsVisible starts from it each time, so repeated
    // calls don't shrink the window further.
    _initialBgHeight = _bg->height();
}

void BuyLifeDialog::onPostResize(int /*width*/, int /*height*/) {
    _initialCanvasY = _canvas->y();
    checkAdsVisible();
}

/// The video's block hangs over the window's lower edge. Without it the window is shorter, and stays centred.
void BuyLifeDialog::checkAdsVisible() {
    constexpr float FREE_LIVES_HEIGHT = 54;
    const bool isShown = _video->isAvailable();
    _blockFreeLives->setVisible(isShown);
    _buttonVideo->setVisible(!_video->givesUnlimitedLives());
    _buttonVideoUnlim->setVisible(_video->givesUnlimitedLives());
    // With an initial height of 600 and the canvas at 100, a hidden block gives a height of 546
    // and a position of 127: 54 less, and half of that as the shift.
    _bg->setHeight(_initialBgHeight - (isShown ? 0 : FREE_LIVES_HEIGHT));
    _canvas->setY(_initialCanvasY + (isShown ? 0 : FREE_LIVES_HEIGHT / 2));
}

void BuyLifeDialog::updateVisibility(bool visible) {
    DialogWindowScenery::updateVisibility(visible);
    // Becoming hidden replaces the hold with an empty one. The test for closed keeps a late call
    // from bringing the panels back after close has released them.
    _panels = visible && !closed()
                  ? widgets::RewardEffectsLayer::getInstance().showCoinsAndLifes({.hideAddButtons = true})
                  : Hold();
}

// Buying.

void BuyLifeDialog::onBuyClick(Event& /*event*/) {
    buy(_item, "btnBuy", {this, &BuyLifeDialog::onLivesBought});
}

void BuyLifeDialog::onBuyUnlimitedClick(Event& /*event*/) {
    buy(_unlimitedLivesBillingItem, "btnBuyUnlimited", {this, &BuyLifeDialog::onUnlimitedBought});
}

// Both kinds of purchase pass through here, so one check ignores further clicks on either button
// while a purchase runs. The analytics fields are set before the purchase starts, to be in place
// for anything it reports.
void BuyLifeDialog::buy(const Ref<BillingItem>& item, const std::string& buttonName,
                        player::BillingSuccessCallback onSuccess) {
    if (_purchase.isRunning()) {
        return;
    }
    player::CategoryPayments::getInstance().itemType = "Life";
    player::CategoryBooster::getInstance().isLife = true;
    player::CategoryInterface::buttonClickDialog(buttonName + _video->getVideoLotName());
    _purchase.buy(item, std::move(onSuccess), {this, &BuyLifeDialog::onFail});
}

void BuyLifeDialog::onLivesBought(const player::BillingApiSuccessData& data) {
    player::FirebaseEventSender::livesBought(data.item.get());
    // The purchase may finish after the window has closed. It is still reported, but the effect
    // has been disposed by then and no heart may fly.
    if (!closed()) {
        flyHeart(_buyLifeTile->heartIcon());
    }
}

// Has no test for closed, because the result appears in a dialog of its own.
void BuyLifeDialog::onUnlimitedBought(const player::BillingApiSuccessData& data) {
    player::FirebaseEventSender::livesBought(data.item.get());
    showUnlimitedSuccess();
}

void BuyLifeDialog::onSuccessVideo() {
    if (_video->givesUnlimitedLives()) {
        showUnlimitedSuccess();
    } else if (!closed()) {
        flyHeart(*_heartVideoLives);
    }
}

void BuyLifeDialog::onFail(std::string_view reason) {
    if (player::isDialogOpen(player::CONNECT_DIALOG.id)) {
        return;  // too few coins and no connection to buy more, which that dialog tells already
    }
    // Other reasons end without a message from this dialog.
    if (reason == player::BillingFailure::CANCEL || reason == player::BillingFailure::ERROR) {
        player::openDialog(player::PURCHASE_LIFE_FAILED_DIALOG, nullptr, {.top = true});
    }
}

void BuyLifeDialog::flyHeart(DisplayObject& from) {
    _lifeEffect->fly(from, {.sound = "buy_heart", .onLanded = {this, &BuyLifeDialog::callSuccses}});
    if (!_lifeEffect->isFlying()) {
        close();  // there is no lives panel to show the result
    }
}

void BuyLifeDialog::showUnlimitedSuccess() {
    // The opener's parameters travel along, and its callback is not called here as it is after a
    // flying heart.
    player::openDialog(player::PURCHASE_LIFE_SUCCESS_DIALOG, _opener, {.top = true});
}

void BuyLifeDialog::callSuccses() {
    if (M3User::instance().lives().canPlay()) {
        // Taken out of the parameters before it is called, so a second landing can't call the
        // opener again.
        std::exchange(_opener->onSuccess, nullptr)();
    }
}

// Closing.

bool BuyLifeDialog::onEscapeButtonClicked() {
    player::CategoryInterface::buttonClickDialog("btnClose" + _video->getVideoLotName());
    if (M3User::instance().canOpenChangeWindow()) {
        player::openDialog(player::GAME_CHANGE_DIALOG);
    }
    close();
    return true;
}

// Lets the panels and the effect go as soon as closing begins, without waiting for dispose.
void BuyLifeDialog::close() {
    DialogWindowScenery::close();
    _panels.release();
    _lifeEffect->dispose();
}

void BuyLifeDialog::dispose() {
    // The listeners go first, so that no user event can reach updateUI while the window is being
    // taken apart. The two releases repeat those in close, for a window disposed without having
    // been closed.
    _hearingTheUser.clear();
    _panels.release();
    _lifeEffect->dispose();
    DialogWindowScenery::dispose();
}

}  // namespace game::dialogs
