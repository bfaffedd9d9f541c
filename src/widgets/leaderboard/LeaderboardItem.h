#pragma once

#include "player/social/tops/LeaderboardUser.h"
#include "ui/scroll/ScrollableItem.h"

namespace game::widgets {

class AvatarLoader;

/// The row of one ranked player. The first place has a template of its own, and the player's own row has another frame
/// and another name field.
class LeaderboardItem : public ui::UIOrientation {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    explicit LeaderboardItem(player::LeaderboardUser user) : _user(std::move(user)) {}
    void construct() override;

    /// Fills the row and starts loading the photo.
    void updateUser();
    /// Rebuilds a pooled row for another player; updateUser() then fills it.
    void reInit(player::LeaderboardUser user);

private:
    std::string getTempleteName() const;
    void removeAvatar();

    player::LeaderboardUser _user;
    Ref<AvatarLoader> _avatarLoader;

    DisplayObject* _avatar = nullptr;
    DisplayObjectContainer* _containerAvatar = nullptr;
    DisplayObject* _avatarPlayer = nullptr;
    DisplayObjectContainer* _containerAvatarPlayer = nullptr;
    display::TextField* _tfNamePlayer = nullptr;
    display::TextField* _tfPlace = nullptr;
    DisplayObject* _place1 = nullptr;
    DisplayObject* _place2 = nullptr;
    DisplayObject* _place3 = nullptr;
    DisplayObject* _defaultPlaceBg = nullptr;
    DisplayObject* _star = nullptr;
    display::TextField* _tfName = nullptr;
    display::TextField* _tfStarsCount = nullptr;
    display::TextField* _tfPointsCount = nullptr;
    DisplayObject* _playerSelection = nullptr;
    DisplayObject* _top10Selection = nullptr;
};

/// Stands for a player in the list, and borrows a LeaderboardItem from the list's pool while it is in view.
class LeaderboardItemContainer : public ui::InteractiveScrollableItem {
public:
    LeaderboardItemContainer(player::LeaderboardUser user, Ref<ui::ScrollElementsPool> itemsPool)
        : InteractiveScrollableItem(std::move(itemsPool)), _user(std::move(user)) {}

    /// Gives its row back to the pool.
    void dispose() override;

protected:
    Ref<DisplayObject> createView() override { return make<LeaderboardItem>(_user); }
    void initView() override { row().updateUser(); }
    void reinitView() override;

    player::LeaderboardUser _user;

private:
    LeaderboardItem& row() const { return static_cast<LeaderboardItem&>(*_realItem); }
};

}  // namespace game::widgets
