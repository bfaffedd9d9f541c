// What the connector needs of the game above it.
#pragma once

#include <string>
#include <string_view>

#include "platform/base/Delegate.h"
#include "platform/base/Hold.h"
#include "platform/base/Value.h"

namespace game::net {

/// What requests tell about the client.
struct ClientInfo {
    bool isMobile = true;  ///< only phones play on without a server
    std::string platform = {};
    std::string version = {};
    std::string staticVersion = {};
    bool canShowUpdate = true;  ///< whether an offer to update would be no bother now
};

class IApiHost {
public:
    virtual ~IApiHost() = default;

    virtual ClientInfo clientInfo() const = 0;
    virtual double serverTimeMs() const = 0;

    // Replies.

    /// Whether the parts of a reply that would be merged into the player have the right shape.
    virtual bool isWellFormed(const Value& reply) const = 0;
    /// Applies a reply to the server clock and, unless it is a custom one, to the user.
    virtual void processResponse(const Value& reply, bool customResponse) = 0;

    // The offline store.

    virtual void updateLocalData(Value reply) = 0;
    /// Begins to save what has changed.
    virtual void flushLocalData() = 0;
    /// Returns when the last flush is on the disk.
    virtual void waitForLocalData() = 0;
    /// While it is held, the store writes nothing: what a command changes is saved whole or not at all.
    virtual Hold holdLocalData() = 0;
    /// The store has changes that no command will carry to the server: a "user.sync" has to.
    virtual void markLocalChanged() = 0;
    /// Whether the store has changes whose commands the server hasn't confirmed yet. If the process ends meanwhile, the
    /// next start needs a "user.sync".
    virtual void setUnconfirmedChanges(bool unconfirmed) = 0;

    // The rest of the game.

    virtual void onConnectionAppear() = 0;
    /// Without `cancel` the dialog has no Cancel button. False when no dialog can be shown.
    virtual bool showConnectDialog(Delegate<void()> retry, Delegate<void()> cancel) = 0;
    /// Ends the game with the error dialog.
    virtual void openError(const std::string& message) = 0;
    /// Offers the update that a reply asks for; false where this game takes no updates from replies.
    virtual bool openSoftUpdate(std::string_view updateType) = 0;
    /// The server asks for the device's logs.
    virtual void sendLogs() = 0;
};

}  // namespace game::net
