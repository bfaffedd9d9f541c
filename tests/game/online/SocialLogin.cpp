/*
 * Starts a social login in a running game and steps the game until the login completes or a dialog
 * asks about another account, which changeAccount then accepts.
 */
#include "tests/game/online/SocialLogin.h"

#include "player/M3Repository.h"
#include "player/social/SocialApi.h"
#include "player/social/SocialNetworkConnectManager.h"

namespace game::test {

using namespace player;

namespace {

bool isLoginComplete() {
    return M3Repository::getInstance().socNetStatus == shell::SocNetStatus::SyncComplete;
}

}  // namespace

Ref<AccountSyncDialogParams> SocialLogin::logIn(OnlineGame& game, const std::string& network) {
    // A pointer into this object, which must therefore outlive its use by the game.
    M3Repository::getInstance().dialogManager = &dialogs;
    // A question left from an earlier login would end the wait below at once.
    dialogs.lastParams = nullptr;
    SocialNetworkConnectManager::getInstance().switchNetwork(network);
    game.player().frames(3);
    SocialApi::getInstance().login();
    const auto question = [&] { return std::dynamic_pointer_cast<AccountSyncDialogParams>(dialogs.lastParams); };
    game.waitUntil("the login has ended", [&] { return isLoginComplete() || question(); });
    return question();
}

bool SocialLogin::changeAccount(OnlineGame& game, const std::string& network) {
    const Ref<AccountSyncDialogParams> question = logIn(game, network);
    if (!question) {
        return false;
    }
    question->onOk();
    // SyncComplete alone is not enough: the holds on the wait screen must be back at zero, too.
    game.waitUntil("the other account is loaded", [&] { return isLoginComplete() && dialogs.waitScreenHolds == 0; });
    return true;
}

}  // namespace game::test
