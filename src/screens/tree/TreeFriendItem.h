#pragma once

#include <string_view>

#include "animation/SkeletalAnimationClip.h"
#include "display/text/TextField.h"
#include "shell/SocialUser.h"

namespace game::screens {

/// A friend's marker on the friends' tree, a screen that the game doesn't have at present. Its armature has the bones
/// "container" for the photo, "text" for a caption and "multiFriends" for a sign that several friends stand here.
class TreeFriendItem : public animation::SkeletalAnimationClip {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    TreeFriendItem() { setUseHandCursor(true); }
    void dispose() override;

    void setStateIdle() { gotoAndPlay("portrait"); }
    void setUserAvatarView(const Ref<DisplayObject>& view);
    void toggleMultiFriendsVisible(bool isVisible) { setBoneVisible("multiFriends", isVisible); }
    void toggleTextFieldVisible(bool isVisible);
    /// Does nothing where the armature has no bone "text".
    void setTextFieldValue(std::string_view text);

    Ref<shell::SocialUser> user;
    bool isBtnLifeVisible = false;

private:
    void setBoneVisible(std::string_view name, bool isVisible);
    void removeAvatar();

    Ref<display::TextField> _txtFriend;
    Ref<DisplayObject> _avatarLoader;
};

}  // namespace game::screens
