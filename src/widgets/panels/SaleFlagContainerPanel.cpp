/*
 * Shows an animated sale flag to players who qualify. construct() creates the flag, subscribes to
 * user and language events and then fills in the current state; updateUser() alone decides the
 * visibility. The waving is a loop of its own, in which salePlayDelay() and onPlayDelay() call
 * each other through a timer and the clip's callback. dispose() ends the subscriptions and the
 * pending timer.
 */
#include "widgets/panels/SaleFlagContainerPanel.h"

#include "assets/libraries/AssetManager.h"
#include "platform/base/random.h"
#include "platform/tween/Delayed.h"
#include "player/M3Repository.h"
#include "player/billing/BillingAction.h"
#include "player/user/User.h"
#include "player/user/UserEvent.h"
#include "services/text/T.h"
#include "shell/Ticker.h"
#include "ui/templates/BitmapFontsManager.h"

namespace game::widgets {

const ClassInfo& SaleFlagContainerPanel::info() {
    static const ClassInfo info = ClassInfo::of<SaleFlagContainerPanel, Sprite>("widgets.SaleFlagContainerPanel");
    return info;
}

void SaleFlagContainerPanel::construct() {
    using player::UserEvent;
    Sprite::construct();
    touchable = false;
    // The flag comes before updateLanguage(), which writes into the text field created here.
    createFlag();

    player::M3Repository& repository = player::M3Repository::getInstance();
    for (const char* type :
         {UserEvent::USER_UPDATED, UserEvent::COINS_DATA_CHANGED, UserEvent::SHOP_PROFILE_TYPE_CHANGED}) {
        _listeners.push_back(repository.listen(type, {this, &SaleFlagContainerPanel::updateUserHandler}));
    }
    _listeners.push_back(repository.eventDispatcher().listen(services::T::LANG_CHANGED,
                                                             {this, &SaleFlagContainerPanel::langChangedHandler}));
    _ticking = shell::Ticker::getInstance().listenSec1({this, &SaleFlagContainerPanel::onTick});
    updateUser();
    updateLanguage();
}

void SaleFlagContainerPanel::dispose() {
    _listeners.clear();
    _ticking.release();
    // The waiting call points at this object and must not fire after disposal.
    tween::Delayed::killCallsTo(this, &SaleFlagContainerPanel::onPlayDelay);
    Sprite::dispose();
}

void SaleFlagContainerPanel::createFlag() {
    constexpr float TEXT_WIDTH = 140;
    constexpr float TEXT_HEIGHT = 40;
    const Ref<assets::AssetsLibrary> common = assets::AssetManager::getByName("common");
    // Without the library or the clip there is no flag, no text and no waving loop. The rest of
    // the class copes with that: updateLanguage() checks the text field, and onPlayDelay() is
    // never scheduled.
    if (!common || !(_saleFlag = common->createSkeletalAnimationClip("SaleFlag"))) {
        return;
    }
    addChild(_saleFlag);
    _saleFlag->armature()->animation().gotoAndStop("animFlagSale", 0);
    salePlayDelay();

    const std::string& font = ui::BitmapFontsManager::getInstance().defaultFont();
    _tfSale = make<display::TextField>(TEXT_WIDTH, TEXT_HEIGHT, "", font, 26.0F, 0xFFFFFFU);
    // Half the size to the left and up, (-70, -20), centres the field on the origin of the bone's
    // slot.
    _tfSale->setX(-TEXT_WIDTH / 2);
    _tfSale->setY(-TEXT_HEIGHT / 2);
    _tfSale->setAutoScale(true);
    if (const Ref<DisplayObjectContainer> slot = _saleFlag->getBoneSlot("textSale")) {
        slot->addChild(_tfSale);
    }
}

void SaleFlagContainerPanel::updateUser() {
    const player::User& user = player::User::instance();
    // All three conditions must hold. The check is repeated every second as well as on user
    // events, so a change in whether the offer can be bought shows without an event.
    setVisible(!user.isWhale(true) && !user.isPayed(true) && user.billingAction()->canBeBought());
}

void SaleFlagContainerPanel::updateLanguage() {
    if (_tfSale) {
        _tfSale->setText(services::T::domainText("shopCoinsDialog", "saleIcon"));
    }
}

// The random part varies the pause between waves: a random value of 0.25 gives 1.5 seconds.
void SaleFlagContainerPanel::salePlayDelay() {
    tween::Delayed::call(1 + 2 * randomDouble(), this, &SaleFlagContainerPanel::onPlayDelay);
}

void SaleFlagContainerPanel::onPlayDelay() {
    _saleFlag->gotoAndPlay("animFlagSale", 1, {this, &SaleFlagContainerPanel::salePlayDelay});
}

}  // namespace game::widgets
