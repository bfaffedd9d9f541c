#pragma once

#include <optional>
#include <vector>

#include "dialogs/map_menu/BaseMenuTab.h"
#include "dialogs/map_menu/TabVisit.h"
#include "player/social/tops/TopHelper.h"
#include "ui/elements/UIButtonTab.h"
#include "ui/scroll/UIGridScrollController.h"
#include "widgets/social/UIFBConnectButton.h"
#include "widgets/social/WallPost.h"

namespace game::dialogs {

/// The friends' top and the world's top, of which one is shown, under the player's own line. The world's list has the
/// rewards of the leaderboard quest between its players, and each list ends with an explanation.
///
/// It is the content of both MenuLeaderboardTab and LeaderboardDialog.
class LeaderboardPanel : public BaseMenuTab {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void initialize(const player::MapMenuTabParams* params) override;
    void onOpen() override;

    /// Shows the world's top, or else the friends'.
    void selectTab(bool top);

    // For the leaderboard's lesson.

    /// The first reward row; null where the list has none.
    DisplayObject* getRevardItem() const { return _revardItem; }
    ui::UIButton* getButtonInfo() const { return _buttonInfo; }
    void scrollToRevardItem();

    /// Whether a list that was scrolled to its end returns there when the window has changed.
    bool keepsInfoInView = false;

protected:
    void onPreResize() override { _infoWasInView = _infoInView; }
    void onDesrtoying() override;

private:
    static constexpr const char* FRIENDS_LIST = "Friends";
    static constexpr const char* TOP_LIST = "Top players";

    /// What has happened to one of the two lists since the panel was opened.
    struct ListState {
        bool shown = false;
        bool shared = false;
    };

    ListState& selectedList() { return _topSelected ? _top : _friends; }

    void onTabChanged() { selectTab(_buttonTop->isSelected()); }
    void noteViewedPercent();
    void update();
    bool checkConnected();
    void updateFriendsTop(events::Event& event);
    void updateWorldTop(events::Event& event);
    void updateUser(const std::optional<player::LeaderboardUser>& user, int positionChange);
    Point clearList();
    void updateList(const std::vector<player::LeaderboardUser>& users, Point position);
    DisplayObject* addRow(const ui::UIGridScrollController::Tile& row, float height);
    void addRewardRow(int place);

    void onPositionPanelTouch(display::TouchEvent& event);
    void onScroll(display::Event& /*event*/) { updateInfoVisible(); }
    void onResizeFinish(display::Event& event);
    void hideInfoButton();
    void updateInfoVisible();
    void scrollToInfo(bool animate);
    void onShareClick();
    void onPostingEnded(bool published);

    display::TextField* _tfTitle = nullptr;
    ui::UIGridScrollController* _scrollController = nullptr;
    ui::UIButtonTab* _buttonFriends = nullptr;
    ui::UIButtonTab* _buttonFriendsSelected = nullptr;
    ui::UIButtonTab* _buttonTop = nullptr;
    ui::UIButtonTab* _buttonTopSelected = nullptr;
    DisplayObject* _noFriendsBlock = nullptr;
    display::TextField* _txtEmpty = nullptr;
    ui::UIButton* _buttonInvite = nullptr;
    widgets::UIFBConnectButton* _buttonFBConnect = nullptr;
    display::TextField* _tfConnect = nullptr;
    DisplayObject* _connectPicture = nullptr;
    ui::UIButton* _buttonInfo = nullptr;
    // The player's own line.
    DisplayObjectContainer* _positionPanel = nullptr;
    DisplayObjectContainer* _containerAvatar = nullptr;
    display::TextField* _tfPlace = nullptr;
    display::TextField* _tfName = nullptr;
    display::TextField* _tfStarsCount = nullptr;
    display::TextField* _tfPointsCount = nullptr;
    DisplayObject* _ratingLevelBg = nullptr;
    DisplayObject* _positionUp = nullptr;
    display::TextField* _positionUpLabel = nullptr;
    DisplayObject* _positionDown = nullptr;
    display::TextField* _positionDownLabel = nullptr;
    ui::UIButton* _buttonShare = nullptr;

    Ref<ui::ScrollElementsPool> _scrollItemsPool = make<ui::ScrollElementsPool>();
    std::optional<player::LeaderboardUser> _user;
    DisplayObject* _meTile = nullptr;
    DisplayObject* _revardItem = nullptr;
    ListState _friends;
    ListState _top;
    bool _topSelected = false;
    bool _opened = false;
    bool _infoInView = false;
    bool _infoWasInView = false;  // when the window began to change
    widgets::WallPost _post;
    TabVisit _visit{"Leaderboard", {FRIENDS_LIST, TOP_LIST}};
    Hold _hearingFriendsTop;
    Hold _hearingWorldTop;
};

}  // namespace game::dialogs
