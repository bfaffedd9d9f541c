#pragma once

#include <string>

#include "net/Method.h"
#include "platform/base/Hold.h"
#include "platform/events/EventDispatcher.h"

namespace game::player {

/// Logs the player in and out behind the connect dialog, and binds the game account to the social account.
///
/// When the network reports a connected user, "user.setSocialId" tells the server. It answers "ok", and the progress is
/// synchronised; or "relogin", because the social account belongs to another game account. The player then chooses
/// between logging out again and changing to that account. Whatever fails ends in a logout, and changes no progress. So
/// does a change while the farm has an upload that the server has not taken.
///
/// Dispatches SocialEvent::LOGIN_CHANGED whenever the repository's `socNetStatus` may have changed.
class SocialNetworkConnectManager : public events::EventDispatcher {
public:
    /// The stored player and the token are now the other account's: the application has to load the user again.
    static constexpr const char* ACCOUNT_CHANGED = "accountChanged";

    static SocialNetworkConnectManager& getInstance();

    void construct() override;

    /// Opens the connect dialog, and logs in or out. With both flags false it does whichever changes the state, but not
    /// twice within a second. The callback runs when the dialog has closed.
    void logInOutAndShowDialog(bool doLogin, bool doLogout, Delegate<void()> onCloseCallback = {});
    /// Logs out a player who is logged in; otherwise opens the choice between the networks.
    void showSwitchNetworkDialog(Delegate<void()> onCloseCallback = {});
    void switchNetwork(const std::string& newNetworkCode, Delegate<void()> onSwitchNetworkCompleted = {});

    /// Makes the id the application's own, also for the next start. An empty id changes nothing.
    static void changeAppConfingSocialId(const std::string& newSocId);

private:
    using Step = void (SocialNetworkConnectManager::*)(const Value& reply);

    void logIn();
    void onSocNetConnectDialogClosed();
    void onLoginChanged(events::Event& event);
    void onNetworkSwitched(events::Event& event);
    void updateStatus();

    // Binding the account.
    void startSyncingIfDue();
    void endBinding();
    void ask(const Ref<net::Method>& command, Step next);
    void giveUp(std::string_view message);
    void onSetUserIdComplete(const Value& reply);
    void onUserSyncCompeted(const Value& reply);

    // Changing to another account.
    void offerAccountChange(const Value& reply);
    void onChangeAccountOk();
    void onOldAccountSynced(const Value& reply);
    void sendToFarm();
    void onNewAccountFetched(const Value& reply);

    double _lastLogInOutCallTimestamp = 0;
    Delegate<void()> _socNetConnectDialogCloseCallback;
    Delegate<void()> _onSwitchNetworkCompleted;

    /// Owns the callbacks of the binding that is under way, so a logout drops its late replies. Null between bindings.
    Ref<Object> _binding;
    std::string _socialId;
    std::string _newToken;
    /// Held while the connector speaks for the other account on trial; its end gives the old token back.
    Hold _tokenOnTrial;
    Hold _waitScreen;
    Hold _dialogLock;
};

}  // namespace game::player
