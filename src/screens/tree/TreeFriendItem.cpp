/*
 * Puts a friend's photo and a caption on the bones of an animated marker. A new photo replaces the
 * old one, while the caption's text field is made for the first text and reused from then on.
 * Bones are looked up by name at each call, and a missing one is passed over.
 */
#include "screens/tree/TreeFriendItem.h"

#include "animation/armature/FastArmature.h"
#include "services/scenery/TextStyleHelper.h"
#include "ui/templates/BitmapFontsManager.h"

namespace game::screens {

const ClassInfo& TreeFriendItem::info() {
    static const ClassInfo info = ClassInfo::of<TreeFriendItem, SkeletalAnimationClip>("screens.TreeFriendItem");
    return info;
}

void TreeFriendItem::dispose() {
    removeAvatar();
    SkeletalAnimationClip::dispose();
}

void TreeFriendItem::setUserAvatarView(const Ref<DisplayObject>& view) {
    // The view that is already set must not go through removeAvatar(), which would dispose of it
    // just before it is attached again.
    if (view != _avatarLoader) {
        removeAvatar();
    }
    _avatarLoader = view;
    if (const Ref<DisplayObjectContainer> slot = getBoneSlot("container")) {
        slot->addChild(view);
    }
}

void TreeFriendItem::removeAvatar() {
    // The field is emptied before the view is removed, so a repeated call finds nothing left to
    // dispose of.
    if (const Ref<DisplayObject> avatar = std::exchange(_avatarLoader, nullptr)) {
        avatar->removeFromParent(true);
    }
}

void TreeFriendItem::setBoneVisible(std::string_view name, bool isVisible) {
    if (animation::FastBone* const bone = armature() ? armature()->getBone(name) : nullptr) {
        bone->setVisible(isVisible);
    }
}

void TreeFriendItem::toggleTextFieldVisible(bool isVisible) {
    setBoneVisible("text", isVisible);
    // Until the first text is set there is no field, and only the bone is switched.
    if (_txtFriend) {
        _txtFriend->setVisible(isVisible);
    }
}

void TreeFriendItem::setTextFieldValue(std::string_view text) {
    if (!_txtFriend) {
        const Ref<DisplayObjectContainer> slot = getBoneSlot("text");
        // The slot's parent is needed as well, since the field takes its size from it: a parent
        // 160 wide gives a field 100 wide.
        if (!slot || !slot->parent()) {
            return;
        }
        _txtFriend = make<display::TextField>(slot->parent()->width() / 1.6F, slot->parent()->height(), "",
                                              ui::BitmapFontsManager::getInstance().defaultFont(), 14, 0xFFFFFF);
        _txtFriend->setStyle(services::TextStyleHelper::createGlow(4, 0x724225));
        _txtFriend->setVAlign("top");
        _txtFriend->setHAlign("center");
        slot->addChild(_txtFriend);
    }
    _txtFriend->setText(text);
}

}  // namespace game::screens
