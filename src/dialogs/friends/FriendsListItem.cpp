/*
 * Splits a friend's entry into a data item, which keeps the friend and the tick, and a view that
 * draws them. initView() fills the view from the item, and a click travels back the other way:
 * checkbox, view, item, then the dialog's callback.
 */
#include "dialogs/friends/FriendsListItem.h"

#include "widgets/social/AvatarLoader.h"

namespace game::dialogs {

const ClassInfo& FriendsListItem::info() {
    static const ClassInfo info = ClassInfo::of<FriendsListItem, UIOrientation>("dialogs.FriendsListItem")
                                      .bind(&FriendsListItem::_chkSelected, "CheckboxSelect")
                                      .bind(&FriendsListItem::_containerAvatar, "Avatar.ContainerAvatar")
                                      .bind(&FriendsListItem::_txtPlayerName, "tfPlayerName");
    return info;
}

void FriendsListItem::construct() {
    UIOrientation::construct();
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    setTemplates({.socialLandscape = "InviteFriendItem"});
}

void FriendsListItem::onUIInitialized() {
    _chkSelected->addEventListener(display::Event::TRIGGERED, {this, &FriendsListItem::onCheckBoxClick});
}

// A view from the pool may have shown another friend, so the old photo is removed and the callback
// replaced.
void FriendsListItem::reInit(const shell::SocialUser& user, Delegate<void()> onClick) {
    _clickCallback = std::move(onClick);
    _txtPlayerName->setText(user.getName());
    _containerAvatar->removeChildren(0, -1, true);
    _containerAvatar->addChild(make<widgets::AvatarLoader>(user.photo, 100.0F, 100.0F));
}

FriendsListItemAbstract::FriendsListItemAbstract(Ref<shell::SocialUser> user, ClickCallback onClick,
                                                 Ref<ui::ScrollElementsPool> pool)
    : InteractiveScrollableItem(std::move(pool)), _user(std::move(user)), _clickCallback(std::move(onClick)) {}

void FriendsListItemAbstract::setSelected(bool selected) {
    _isSelected = selected;
    // Without a view the tick is only remembered; initView() applies it later.
    if (view()) {
        view()->setSelected(selected);
    }
}

void FriendsListItemAbstract::initView() {
    view()->reInit(*_user, {this, &FriendsListItemAbstract::onViewClicked});
    view()->setSelected(_isSelected);
}

void FriendsListItemAbstract::onViewClicked() {
    // Read before the callback, because the dialog asks the item, not the view, for the new state.
    _isSelected = view()->getSelected();
    _clickCallback(*this);
}

}  // namespace game::dialogs
