#pragma once

#include "dialogs/friends/FriendsListDialog.h"

namespace game::dialogs {

/// Sends lives to friends, or asks them for lives. One tab lists those who play the game, the other all.
class SendLivesDialog : public FriendsListDialog {
public:
    SendLivesDialog() : FriendsListDialog("sendLivesDialog", "MainBgPopup.tfSearchInput.tfSearchInput") {}

private:
    void initialize() override;
    bool isListed(const shell::SocialUser& user) const override { return _showsAllFriends || user.inGame; }
    float columnGap() const override { return isPortraitTemplate() ? 8 : 14; }
    void showTabs() const;

    bool _showsAllFriends = false;
};

}  // namespace game::dialogs
