#pragma once

#include "dialogs/bases/NoticeDialog.h"
#include "player/social/SocialRequest.h"
#include "shell/SocialUser.h"

namespace game::dialogs {

/// Shows up to three friends who haven't been invited in this run, and invites a batch of them at each tap.
class FriendsInviteDialog : public NoticeDialog {
public:
    FriendsInviteDialog() : NoticeDialog("PopupIdleInvite", "friendsInviteDialog", "FriendsInviteDialog") {}

    void close() override;

private:
    void initialize() override;
    void updateTiles();
    void onInviteClick();
    void friendRequestCallback(const Ref<player::SocialRequest>& request);
    void onCloseClick();

    shell::SocialUsers _listSelected;
};

}  // namespace game::dialogs
