// The rows of a friends list, which may have hundreds: an entry for each friend, and views only for those in sight.
#pragma once

#include "shell/SocialUser.h"
#include "ui/elements/UICheckBox.h"
#include "ui/scroll/ScrollableItem.h"

namespace game::dialogs {

/// The view of a row: a check box, a photo and a first name.
class FriendsListItem : public ui::UIOrientation {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;

    /// Shows another friend. `onClick` is called after the player has changed the check box.
    void reInit(const shell::SocialUser& user, Delegate<void()> onClick);
    bool getSelected() const { return _chkSelected->checked(); }
    void setSelected(bool selected) { _chkSelected->setChecked(selected); }

private:
    void onUIInitialized() override;
    void onCheckBoxClick(display::Event& /*event*/) { _clickCallback(); }

    Delegate<void()> _clickCallback;
    ui::UICheckBox* _chkSelected = nullptr;
    DisplayObjectContainer* _containerAvatar = nullptr;
    display::TextField* _txtPlayerName = nullptr;
};

/// The entry of a row. It keeps the selection, and borrows a FriendsListItem from the pool while it is in view.
class FriendsListItemAbstract : public ui::InteractiveScrollableItem {
public:
    using ClickCallback = Delegate<void(FriendsListItemAbstract& entry)>;

    FriendsListItemAbstract(Ref<shell::SocialUser> user, ClickCallback onClick, Ref<ui::ScrollElementsPool> pool);

    const Ref<shell::SocialUser>& user() const { return _user; }
    bool getSelected() const { return _isSelected; }
    void setSelected(bool selected);

private:
    Ref<DisplayObject> createView() override { return make<FriendsListItem>(); }
    void initView() override;
    void reinitView() override { initView(); }
    void onViewClicked();
    FriendsListItem* view() const { return static_cast<FriendsListItem*>(getRealViewItem()); }

    Ref<shell::SocialUser> _user;
    ClickCallback _clickCallback;
    bool _isSelected = false;
};

}  // namespace game::dialogs
