/*
 * Keeps the photo frames of the map in one table by user id, the player's own and the friends'
 * alike, and lists the friends' ids separately so that they can be cleared as a group. A frame is
 * made at the first request for an id, and later requests only change its photo. A tap on a friend
 * leads from lifeClickHandler() to sendLife(), and the answer comes back to
 * friendRequestCallback(), which switches the button off after a success.
 */
#include "screens/map/location/AvatarsLayer.h"

#include "display/tree/TouchEvent.h"
#include "player/analytics/Analytics.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/social/SocialApi.h"
#include "player/social/gifts/GiftHelper.h"
#include "services/text/SocialTexts.h"

namespace game::screens {

using display::TouchPhase;
using player::Analytics;

void AvatarsLayer::setAvatarType(bool isBonus) {
    // This counts for frames made from now on; one that is already shown keeps its type.
    _defaultAvatarType = isBonus ? Holder::Type::Vertical : Holder::Type::Horizontal;
}

AvatarsLayer::Holder* AvatarsLayer::getAvatar(const std::string& id) const {
    const auto found = _avatars.find(id);
    return found == _avatars.end() ? nullptr : found->second.get();
}

AvatarsLayer::Holder& AvatarsLayer::addAvatar(const std::string& id, const std::string& url) {
    // A player who has logged in meanwhile keeps the holder, under the new id.
    if (!getAvatar(id) && getAvatar(shell::SocialUser::PLACEHOLDER_ID)) {
        _avatars[id] = _avatars.extract(shell::SocialUser::PLACEHOLDER_ID).mapped();
    }
    Holder* holder = getAvatar(id);
    if (!holder) {
        holder = &createHolder(id, _defaultAvatarType);
        holder->listenSocialUserChange();
    }
    holder->setAvatar(id, url);
    return *holder;
}

AvatarsLayer::Holder& AvatarsLayer::addFriendAvatar(const std::string& id, const std::string& url, bool lifeAvailable) {
    Holder* holder = getAvatar(id);
    if (!holder) {
        holder = &createHolder(id, Holder::Type::Friend);
        holder->toggleButtonLife(lifeAvailable);
        holder->addEventListener(display::TouchEvent::TOUCH, {this, &AvatarsLayer::lifeClickHandler});
        // The id is listed only when the frame is made, so showing a friend again adds no second
        // entry.
        _listIdFriends.push_back(id);
    }
    holder->setAvatar(id, url);
    return *holder;
}

AvatarsLayer::Holder& AvatarsLayer::createHolder(const std::string& id, Holder::Type type) {
    const Ref<Holder>& holder = _avatars[id] = make<Holder>(type);
    // Index 0 puts each new frame beneath the ones that are already there.
    addChildAt(holder, 0);
    return *holder;
}

void AvatarsLayer::removeAvatar(const std::string& id) {
    // An unknown id gives an empty entry and nothing happens. clearFriends() needs this, since a
    // friend removed singly stays in its list.
    if (const auto entry = _avatars.extract(id)) {
        entry.mapped()->removeFromParent(true);
    }
}

void AvatarsLayer::clearFriends() {
    for (const std::string& id : std::exchange(_listIdFriends, {})) {
        removeAvatar(id);
    }
}

void AvatarsLayer::lifeClickHandler(display::TouchEvent& event) {
    const auto* const holder = dynamic_cast<Holder*>(event.currentTarget());
    if (!holder || !holder->canSendLife()) {
        return;
    }
    if (event.getTouch(holder, TouchPhase::BEGAN)) {
        _lastTapTarget = holder->id();
    }
    const Ref<LocationContainer> container = _container.lock();
    const display::Touch* const lifted = event.getTouch(holder, TouchPhase::ENDED);
    // A lift is a tap only if the touch began on the same friend and the map hasn't been dragged.
    // The timestamp lets one touch event send at most one life, even if it gets here twice.
    if (!lifted || event.timestamp() == _lastTapTimestamp || holder->id() != _lastTapTarget ||
        (container && container->scrollController().moved())) {
        return;
    }
    _lastTapTimestamp = event.timestamp();
    sendLife(holder->id());
}

void AvatarsLayer::sendLife(const std::string& friendId) {
    // The closure repeats the call with its own copy of the id, because the reference needn't live
    // until the player has connected.
    if (player::ConnectDialog::showIfOffline(
            Delegate<void()>::closure(this, [this, friendId] { sendLife(friendId); }))) {
        return;
    }
    Analytics::trackDesign("Viral:FriendsOnMap:SendLife_Click", 1, "");
    const auto onAnswer = [this, friendId](const Ref<player::SocialRequest>& request) {
        friendRequestCallback(friendId, *request);
    };
    player::GiftHelper::getInstance().requestToFriend({
        .friends = friendId,
        .message = services::SocialTexts::getText(player::SocialApi::getInstance().network(), "hiKeepYourLife", {}),
        .requestKey = "lifeSendMap",
        .reference = player::RefsConstants::SEND,
        .callback = player::SocialRequest::Callback::closure(this, onAnswer),
    });
}

/// The friends list, which the request goes through, has already sent the life to the server.
void AvatarsLayer::friendRequestCallback(const std::string& friendId, const player::SocialRequest& request) {
    // The answer may arrive after the map has been closed, when there is no frame left to update.
    if (disposed()) {
        return;
    }
    if (!request.succeeded()) {
        Analytics::trackDesign("Viral:FriendsOnMap:SendLife_Fail", 1, "");
        return;
    }
    Analytics::trackDesign("Viral:FriendsOnMap:SendLife_Success", 1, "");
    // The frame is looked up anew by id, since it may have been removed while the request was
    // under way.
    if (Holder* const holder = getAvatar(friendId)) {
        holder->toggleButtonLife(false);
    }
}

}  // namespace game::screens
