/*
 * Shows one mail and carries out its button. construct builds the tile, fills it through update
 * and subscribes to the events that can change the button. A tap goes to mailClick, which disarms
 * the button and hands over to takeGift or answerRequest; update, a failed response or a connect
 * dialog that closes without a login arms it again. The button is enabled only if it is armed and
 * the mail can be accepted now, and updateButton is where the two conditions meet.
 */
#include "dialogs/mail/MailDialogTile.h"

#include <algorithm>

#include "platform/base/Numbers.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/social/SocialApi.h"
#include "player/social/SocialNetworkConnectManager.h"
#include "player/social/mail/MailManager.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "player/user/UserEvent.h"
#include "services/text/T.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"
#include "ui/elements/whenClicked.h"
#include "ui/images/IRewardsIconHelper.h"
#include "widgets/social/AvatarLoader.h"

namespace game::dialogs {

using player::MailData;
using player::MailManager;
using player::RewardNames;
using player::SocialApi;
using player::TimeUtil;
using services::T;

const ClassInfo& MailDialogTile::info() {
    using Self = MailDialogTile;
    static const ClassInfo info = ClassInfo::of<Self, UIOrientationScrollableItem>("dialogs.MailDialogTile")
                                      .bind(&Self::_btnMessage, "ButtonAsk")
                                      .bind(&Self::_tfButtonAsk, "ButtonAsk.tfLabel")
                                      .bind(&Self::_txtPlayerName, "tfPlayerName")
                                      .bind(&Self::_txtAskText, "tfAskText")
                                      .bind(&Self::_tfTimer, "tfTimer")
                                      .bind(&Self::_tfCount, "SendItem.tfCount")
                                      .bind(&Self::_iconContainer, "SendItem.ContainerImage")
                                      .bind(&Self::_containerAvatar, "Avatar.ContainerAvatar");
    return info;
}

void MailDialogTile::construct() {
    UIOrientationScrollableItem::construct();
    // update writes to the bound text fields and containers, so the tile has to be built before it
    // runs.
    build(tileTemplates().socialLandscape);
    setTemplates(tileTemplates());
    update();

    _btnMessage->stopImidiate = true;
    ui::whenClicked(this, _btnMessage, [this] { mailClick(); });
    // The player's lives decide whether a life can be accepted, so a user update recomputes the
    // button. Both subscriptions last as long as their holds stay in _listening, which
    // onDesrtoying clears.
    _listening.push_back(shell::Repository::getInstance()->listen(
        player::UserEvent::USER_UPDATED, events::Listener::closure(this, [this](events::Event&) { updateButton(); })));
    // Without this, a response that failed would leave the button disarmed until the next update.
    _listening.push_back(MailManager::getInstance().listen(
        MailManager::SEND_RESPONSE_FAIL, events::Listener::closure(this, [this](events::Event&) { setArmed(true); })));
}

void MailDialogTile::update() {
    _tfCount->setText(getTextCount());
    if (_data->mailType == MailData::GIFT || _data->mailType == MailData::REQUEST) {
        _btnMessage->setLabel(
            T::domainText("mailDialog", _data->mailType == MailData::GIFT ? "btnGift" : "btnRequest"));
    }
    // Both times are in milliseconds. A mail that expires 90,000 ms from now gives 90 seconds, and
    // one whose time has passed is held at 0 instead of going negative.
    const double secondsLeft = std::max(0.0, (_data->expired - TimeUtil::instance().serverTimeMs()) / 1000);
    _tfTimer->setText(TimeUtil::formatDynamicDate(toInt(secondsLeft), ""));
    updateIcon(ui::IRewardsIconHelper::getInstance().getIcon(getIconName()), _iconContainer,
               {.atlasName = assets::CoreLoaderBase::DIALOGS_ATLAS});
    showSender();
    setArmed(true);
}

/// A build gives the button the template's alpha.
void MailDialogTile::onTemplateChanged() {
    updateButton();
}

// A single coin has a picture of its own: coins with a count of 1 give "coin_one", while a count
// of 50 gives the gift type itself.
std::string MailDialogTile::getIconName() const {
    return _data->giftType == RewardNames::COINS && _data->count == 1 ? "coin_one" : _data->giftType;
}

// For unlimited lives the count is a duration in seconds and is written as a time. A booster with
// a count of 3 gives "x 3". Anything else gives the bare number, or no text if the count is below
// 1.
std::string MailDialogTile::getTextCount() const {
    if (_data->giftType == RewardNames::UNLIMITED_LIVES) {
        return TimeUtil::secondToStringShort(_data->count);
    }
    if (player::Reward::isBoosterByName(_data->giftType)) {
        return "x " + std::to_string(_data->count);
    }
    return _data->count < 1 ? "" : std::to_string(_data->count);
}

/// Mail from anybody who is no friend is shown as the game's own.
void MailDialogTile::showSender() {
    constexpr float AVATAR_SIZE = 100;
    const Ref<shell::SocialUser> known = SocialApi::getInstance().getFriendInfo(_data->friendId);
    const shell::SocialUser sender = known ? *known : SocialApi::getInstance().adminSocialProfile();
    _txtPlayerName->setText(sender.getFullName());
    // update runs this again on the same tile, so the old avatar has to go first, or the avatars
    // would pile up in the container.
    _containerAvatar->removeChildren(0, -1, true);
    _containerAvatar->addChild(make<widgets::AvatarLoader>(sender.photo, AVATAR_SIZE, AVATAR_SIZE));
}

// The button.

/// A life can be taken only while there is room for it, counting the lives that are being taken. Without room, the mail
/// says so.
void MailDialogTile::updateButton() {
    const player::UserLives& lives = player::M3User::instance().lives();
    // With 3 lives, 1 being taken and a maximum of 5, 3 + 1 < 5 leaves room. With 2 being taken, 5
    // < 5 fails, and one more life can't be accepted.
    const bool hasRoom = lives.lives() + MailManager::getInstance().livesTakeProcessNum() < lives.maxLives();
    // Room matters only to a life that arrives as a gift. A request for a life goes through
    // answerRequest and passes whatever the player's own count is.
    const bool canAccept = _data->giftType != RewardNames::LIFE || _data->mailType == MailData::REQUEST ||
                           (_data->mailType == MailData::GIFT && hasRoom);
    btnMessageEnabled(canAccept && _isArmed);
    // The line about full lives is added only when lack of room is the reason. A button that is
    // disabled because of a tap leaves the description alone.
    _txtAskText->setText(_data->description() +
                         (canAccept || !_isArmed ? "" : "\n" + T::domainText("shopLife", "txtFull")));
}

void MailDialogTile::btnMessageEnabled(bool enabled) {
    constexpr float DISABLED_ALPHA = 0.5F;
    constexpr float DISABLED_LABEL_ALPHA = 1.6F;  // multiplied by the button's
    _btnMessage->setEnabled(enabled);
    _btnMessage->setAlpha(enabled ? 1 : DISABLED_ALPHA);
    // The label's alpha is multiplied by the button's, so a disabled label comes out at 0.5 × 1.6
    // = 0.8 and stays easier to read than the button around it.
    _tfButtonAsk->setAlpha(enabled ? 1 : DISABLED_LABEL_ALPHA);
}

void MailDialogTile::setArmed(bool isArmed) {
    _isArmed = isArmed;
    updateButton();
}

// Offline, the button is armed again, and showIfOffline has this method as its callback for
// another try. Online, the button is disarmed before anything is sent, so a second tap can't take
// or answer the same mail again.
void MailDialogTile::mailClick() {
    const bool isOffline = player::ConnectDialog::showIfOffline({this, &MailDialogTile::mailClick});
    setArmed(isOffline);
    if (isOffline) {
        return;
    }
    if (_data->mailType == MailData::GIFT) {
        takeGift();
    } else if (_data->mailType == MailData::REQUEST) {
        answerRequest();
    }
}

void MailDialogTile::takeGift() {
    // The flight starts before takeMail. MailPanel::showRewards freezes the list and notes the
    // mail's id, so a list update that follows from takeMail can't rebuild the tiles under the
    // flying icon.
    _showRewards(*_data, {getIconName(), _data->count, refTo(_iconContainer)});
    // The delegate runs code outside the tile, which may be disposed by the time it returns.
    if (!disposed()) {
        removeIcon(_iconContainer);
    }
    MailManager::getInstance().takeMail(*_data);
}

/// Any request but one for a life is answered with the message about a key.
void MailDialogTile::answerRequest() {
    const SocialApi& social = SocialApi::getInstance();
    const shell::ApplicationConfig& config = shell::ApplicationConfig::getInstance();
    // On mobile an answer needs a login. The request isn't sent here;
    // onFacebookConnectDialogClosed takes the tap up again once the dialog has closed.
    if (config.isMobile() && !social.isLoginedIn()) {
        player::SocialNetworkConnectManager& logins = player::SocialNetworkConnectManager::getInstance();
        const Delegate<void()> onClosed(this, &MailDialogTile::onFacebookConnectDialogClosed);
        if (social.knowsSeveralNetworks() && !config.isSocialNetworkFacebookAllowedOnly()) {
            setArmed(true);  // the choice can be closed without a word
            logins.showSwitchNetworkDialog(onClosed);
        } else {
            logins.logInOutAndShowDialog(false, false, onClosed);
        }
        return;
    }
    const bool isLife = _data->giftType == RewardNames::LIFE;
    MailManager::getInstance().sendResponse(
        _data, T::domainText("socialTexts", isLife ? "mailSendLifeRequest" : "mailSendLocationKeyRequest"),
        isLife ? "send" : "responseMail");
}

// After a login the tap is repeated from the start, and this time answerRequest gets past its
// login check. Without one, the button is armed again. The tile can be disposed while the dialog
// is open, so that is checked first.
void MailDialogTile::onFacebookConnectDialogClosed() {
    if (disposed()) {
        return;
    }
    if (SocialApi::getInstance().isLoginedIn()) {
        mailClick();
    } else {
        setArmed(true);
    }
}

}  // namespace game::dialogs
