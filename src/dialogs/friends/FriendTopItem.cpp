/*
 * Fills one row of the friends' ranking and sends a life from it. onUIInitialized() first hides
 * what depends on the data, then setContent() turns on the parts that fit the row: the player's
 * own, a friend who plays, or a friend who doesn't. The gift button's visibility also steers its
 * animation, since setInView() starts the pulse only on a visible button. After a life is sent,
 * onConfirmSend() hides the button and ends the pulse.
 */
#include "dialogs/friends/FriendTopItem.h"

#include "display/tree/tweenProperties.h"
#include "platform/base/Utf8.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/M3Analytics.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/social/SocialApi.h"
#include "player/social/gifts/GiftHelper.h"
#include "services/text/SocialTexts.h"
#include "services/text/T.h"
#include "shell/Repository.h"
#include "ui/elements/whenClicked.h"
#include "widgets/social/AvatarLoader.h"

namespace game::dialogs {

using player::SocialApi;

const ClassInfo& FriendTopItem::info() {
    static const ClassInfo info = ClassInfo::of<FriendTopItem, UIOrientation>("dialogs.FriendTopItem")
                                      .bind(&FriendTopItem::_tfPlayerName, "tfPlayerName")
                                      .bind(&FriendTopItem::_tfScore, "tfScore")
                                      .bind(&FriendTopItem::_livesButton, "ButtonLifesIcon")
                                      .bind(&FriendTopItem::_containerAvatar, "Avatar.ContainerAvatar")
                                      .bind(&FriendTopItem::_place1, "Place_1")
                                      .bind(&FriendTopItem::_place2, "Place_2")
                                      .bind(&FriendTopItem::_place3, "Place_3")
                                      .bind(&FriendTopItem::_placeDefault, "PlaceDefault")
                                      .bind(&FriendTopItem::_tfPlace, "PlaceDefault.tfPlace")
                                      .bind(&FriendTopItem::_userTopBg, "UserTopBg")
                                      .bind(&FriendTopItem::_friendTopBg, "FriendTopBg");
    return info;
}

void FriendTopItem::construct() {
    UIOrientation::construct();
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    setTemplates({.socialLandscape = nameForKind(_kind, "topListItem_landscape", "topListItemBoss_landscape",
                                                 "topListItemhard_landscape"),
                  .socialPortrait = nameForKind(_kind, "topListItem_portrait", "topListItemBoss_portrait",
                                                "topListItemHard_portrait")});
}

void FriendTopItem::onUIInitialized() {
    // Zero meets none of the four conditions in showPlace(), so it hides every place badge until a
    // row sets one.
    showPlace(0);
    _userTopBg->setVisible(false);
    _livesButton->setVisible(false);
    ui::whenClicked(this, _livesButton, [this] { sendLife(); });
}

void FriendTopItem::setContent(const player::FriendTopData& row) {
    _socialId = row.socialId;
    const shell::SocialUser& me = shell::Repository::getInstance()->socialUser;
    const bool isMine = row.socialId == me.userId;
    // The player's own record comes from the repository, not from the list of friends.
    const shell::SocialUser* const user = isMine ? &me : SocialApi::getInstance().getFriendInfo(row.socialId).get();
    if (!user) {
        return;
    }
    _tfPlayerName->setText(utf8::upperCase(user->getName()));
    _containerAvatar->addChild(make<widgets::AvatarLoader>(user->photo, 100.0F, 100.0F));
    _userTopBg->setVisible(isMine);
    _friendTopBg->setVisible(!isMine);
    // For a friend who doesn't play, the score field holds the ask text instead. The early return
    // leaves the gift button and the place badges hidden, as onUIInitialized() set them.
    if (!isMine && !user->inGame) {
        _tfScore->setText(services::T::domainText("gameStartDialog_friendsTop", "btnAsk"));
        return;
    }
    _livesButton->setVisible(!isMine);
    _tfScore->setText(std::to_string(row.scores));
    showPlace(row.place);
}

// The first three places have badges of their own. Place 3 shows only _place3, while place 4 shows
// only _placeDefault, with "4" in it.
void FriendTopItem::showPlace(int place) {
    _place1->setVisible(place == 1);
    _place2->setVisible(place == 2);
    _place3->setVisible(place == 3);
    _placeDefault->setVisible(place > 3);
    _tfPlace->setText(std::to_string(place));
}

void FriendTopItem::setInView(bool isInView) {
    if (!isInView || !_livesButton->visible()) {
        _pulse.kill();
    } else if (!_pulse.isActive()) {
        // An active pulse is left alone, so repeated calls while in view don't restart it.
        pulseGiftButton(1);
    }
}

// Each half of the pulse starts the next with the sign turned round, until _pulse is killed. A
// direction of 1 scales to 1.06 by 0.92, and -1 to 0.94 by 1.08, so the button widens as it
// flattens and the other way round.
void FriendTopItem::pulseGiftButton(float direction) {
    _pulse = tween::to(_livesButton, 0.7,
                       {{display::SCALE_X, 1 + 0.06 * direction}, {display::SCALE_Y, 1 - 0.08 * direction}})
                 .onComplete(this, [this, direction] { pulseGiftButton(-direction); });
}

void FriendTopItem::sendLife() {
    // Offline, nothing is sent; the connection dialog gets sendLife() itself to start over with.
    if (player::ConnectDialog::showIfOffline({this, &FriendTopItem::sendLife})) {
        return;
    }
    player::CategoryInterface::buttonClickDialog("ButtonLifesIcon", player::M3Analytics::areaSelectedLv());
    player::GiftHelper& gifts = player::GiftHelper::getInstance();
    // onGiftSent captures nothing and so doesn't depend on this row, whereas onConfirmSend() has
    // to ask disposed() first.
    gifts.requestToFriend(
        {.friends = _socialId,
         .message = services::SocialTexts::getText(SocialApi::getInstance().network(), "hiKeepYourLife", {}),
         .requestKey = "lifeSend",
         .reference = player::RefsConstants::SEND,
         .callback = {this, &FriendTopItem::onConfirmSend},
         .onGiftSent = +[] { player::Analytics::trackDesign("Viral:EnergySendFriend:Success", 1); }});
}

/// The friends list, which the request goes through, has already sent the life to the server.
void FriendTopItem::onConfirmSend(const Ref<player::SocialRequest>& request) {
    if (request->succeeded() && !disposed()) {
        player::Analytics::trackDesign("Viral:EnergySendFriend:Shown", 1);
        // A hidden button also keeps setInView() from starting the pulse again.
        _livesButton->setVisible(false);
        _pulse.kill();
    }
}

}  // namespace game::dialogs
