/*
 * Builds a player's photo frame from one of three dialog templates and fills it with an
 * AvatarLoader as large as the template's placeholder. construct() has to come before setAvatar(),
 * because the container pointer is null until the template is built. After
 * listenSocialUserChange(), a login change sends the new photo through setAvatar() under the id
 * already stored. Moves share one tween, and dispose() ends that tween as well as the login
 * subscription.
 */
#include "widgets/social/AvatarHolder.h"

#include "assets/CoreLoaderBase.h"
#include "display/tree/tweenProperties.h"
#include "player/M3Repository.h"
#include "player/social/SocialApi.h"
#include "player/social/SocialEvent.h"
#include "widgets/social/AvatarLoader.h"

namespace game::widgets {

namespace {

/// The templates, indexed by AvatarHolder::Type.
constexpr std::string_view HOLDER_TEMPLATES[] = {"avatarHolderV", "avatarHolderH", "avatarHolderF"};
/// The size of the photo if the template has no "avatarSize".
constexpr float DEFAULT_PHOTO_SIZE = 34;

}  // namespace

const ClassInfo& AvatarHolder::info() {
    using enum ClassInfo::Need;
    static const ClassInfo info = ClassInfo::of<AvatarHolder, UIConstructor>("widgets.AvatarHolder")
                                      .bind(&AvatarHolder::_avatarContainer, "ContainerAvatar")
                                      .bind(&AvatarHolder::_avatarSize, "avatarSize", Optional)
                                      .bind(&AvatarHolder::_sendLifeButton, "SendLifesBtnBg", Optional);
    return info;
}

void AvatarHolder::construct() {
    UIConstructor::construct();
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    // The enum's number picks the name, so both lists must keep the same order: Friend is 2 and
    // gets "avatarHolderF".
    buildOrUpdateUI(getTemplateData(assets::CoreLoaderBase::DIALOGS, HOLDER_TEMPLATES[static_cast<int>(_type)]));
    touchGroup = true;
    // Runs after the build, since canSendLife() looks at the button that the template brings.
    setUseHandCursor(canSendLife());
}

void AvatarHolder::dispose() {
    _tween.kill();
    _hearingLogin.release();
    UIConstructor::dispose();
}

void AvatarHolder::setAvatar(const std::string& id, const std::string& url) {
    _id = id;
    _url = url;
    // The old photo goes first, or repeated calls would stack one loader on another.
    _avatarContainer->removeChildren(0, -1, true);
    _avatarContainer->addChild(make<AvatarLoader>(url, _avatarSize ? _avatarSize->width() : DEFAULT_PHOTO_SIZE,
                                                  _avatarSize ? _avatarSize->height() : DEFAULT_PHOTO_SIZE));
}

void AvatarHolder::listenSocialUserChange() {
    _hearingLogin = player::SocialApi::getInstance().listen(player::SocialEvent::LOGIN_CHANGED,
                                                            {this, &AvatarHolder::socialApi_changedHandler});
}

void AvatarHolder::socialApi_changedHandler(events::Event& /*event*/) {
    const std::string& photo = player::M3Repository::getInstance().socialUser.photo;
    // An empty container means that no photo was set yet, so there is nothing to refresh. An
    // unchanged address needs no reload, except an empty one: it stands for the network's default
    // avatar, which the new loader asks for afresh.
    if (_avatarContainer->numChildren() > 0 && (photo != _url || _url.empty())) {
        setAvatar(_id, photo);
    }
}

void AvatarHolder::moveTo(float x, float y, double duration, Delegate<void()> callback) {
    // Two tweens must not drive x and y at the same time.
    _tween.kill();
    _tween = tween::to(this, duration, {{display::X, x}, {display::Y, y}}).onComplete(std::move(callback));
}

void AvatarHolder::toggleButtonLife(bool visible) {
    setUseHandCursor(visible);
    setVisibleIfPresent(_sendLifeButton, visible);
}

}  // namespace game::widgets
