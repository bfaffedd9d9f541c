#pragma once

#include "dialogs/bases/LevelKind.h"
#include "ui/scroll/UIGridScrollController.h"
#include "ui/templates/UIOrientation.h"
#include "widgets/social/UIFBConnectButton.h"

namespace game::player {
class LevelTopEvent;
}

namespace game::dialogs {

/// The strip of the friends' best scores that slides in beside the dialogs of a level. It scrolls to the player's own
/// entry, and has a button to invite friends or, for a player who isn't logged in, to log in.
class FriendsTopPanel : public ui::UIOrientation {
public:
    static constexpr int MAX_FRIENDS_COUNT = 100;

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    FriendsTopPanel(LevelKind kind, int level) : _kind(kind), _level(level) {}
    void construct() override;
    void dispose() override;

    /// Asks for the top of the level, and shows it when it comes.
    void initFriends();

private:
    void onUIInitialized() override;
    void onTemplateChanged() override;
    void topUpdateHandler(player::LevelTopEvent& event);
    void updateItemsPositions();
    void updateFacebookLoginButton();
    void onFacebookConnectDialogClosed();
    void onInviteButtonClick(display::Event& event);

    LevelKind _kind;
    int _level;
    int _indexOfPlayer = 0;
    Hold _hearingTheTop;

    ui::UISecurityButton* _buttonInvite = nullptr;
    widgets::UIFBConnectButton* _buttonFBConnect = nullptr;
    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfConnect = nullptr;
    DisplayObject* _emptyTop = nullptr;
    ui::UIGridScrollController* _scrollController = nullptr;
    // The distance between these two is that between neighbouring entries.
    DisplayObject* _item1 = nullptr;
    DisplayObject* _item2 = nullptr;
};

}  // namespace game::dialogs
