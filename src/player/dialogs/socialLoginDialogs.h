// The dialogs that SocialNetworkConnectManager opens.
#pragma once

#include "platform/base/Value.h"
#include "shell/SocialUser.h"
#include "shell/dialogs/DialogKey.h"
#include "shell/dialogs/DialogWindowParams.h"

namespace game::player {

/// Shows the repository's `socNetStatus` while the player is logged in or out.
inline constexpr shell::DialogKey<shell::DialogWindowParams> SOCIAL_NETWORK_CONNECT_DIALOG{
    "SocialNetworkConnectDialog"};
/// The choice between the two networks.
inline constexpr shell::DialogKey<shell::DialogWindowParams> CONNECT_DIFFERENT_NETWORK_DIALOG{
    "ConnectDifferentNetwokDialog"};

/// Asks whether to change to the game account that the social account belongs to.
class AccountSyncDialogParams : public Object {
public:
    /// The player, with the level of that account.
    shell::SocialUser user;
    /// The account on this device was never bound to a social account, so the player can't come back to it.
    bool isWarning = false;
    Delegate<void()> onOk;
    /// Also for the close button and the Back key.
    Delegate<void()> onCancel;
    /// The reply to "user.setSocialId".
    Value rawResponse;
};

inline constexpr shell::DialogKey<AccountSyncDialogParams> ACCOUNT_SYNC_DIALOG{"AccountSyncDialog"};

}  // namespace game::player
