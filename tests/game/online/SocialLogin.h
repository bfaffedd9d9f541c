#pragma once

#include "player/dialogs/socialLoginDialogs.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/shell/RecordingDialogs.h"

namespace game::test {

/// Logs the player of a running game in to a social network, and answers the dialogs of that.
class SocialLogin {
public:
    /// Returns when the login is complete, or the player is asked about another game account.
    Ref<player::AccountSyncDialogParams> logIn(OnlineGame& game, const std::string& network);
    /// The same, but goes on with that other game account. False if there is none.
    bool changeAccount(OnlineGame& game, const std::string& network);

    RecordingDialogs dialogs;
};

}  // namespace game::test
