#pragma once

#include "net/IApiHost.h"
#include "platform/context/AppContext.h"
#include "platform/events/Event.h"
#include "player/session/ConnectionAppearController.h"

namespace game::player {

/// Joins the connector to the player: the user, the server clock, the offline store and the dialogs.
class ApiHost : public Object, public net::IApiHost {
public:
    void construct() override;
    /// Saves what has changed.
    void dispose() override;

    net::ClientInfo clientInfo() const override;
    double serverTimeMs() const override;

    bool isWellFormed(const Value& reply) const override;
    void processResponse(const Value& reply, bool customResponse) override;

    void updateLocalData(Value reply) override;
    void flushLocalData() override;
    void waitForLocalData() override;
    Hold holdLocalData() override;
    void markLocalChanged() override;
    void setUnconfirmedChanges(bool unconfirmed) override;

    void onConnectionAppear() override { _connectionAppearController->onConnectionAppear(); }
    bool showConnectDialog(Delegate<void()> retry, Delegate<void()> cancel) override;
    void openError(const std::string& message) override;
    bool openSoftUpdate(std::string_view updateType) override;
    void sendLogs() override;

private:
    void onPauseOrExit(events::Event& event);

    Ref<ConnectionAppearController> _connectionAppearController = make<ConnectionAppearController>();
};

/// Adds the host and the connector, configured from the start parameters. The offline processors must be there. A
/// net::IApiTransport that is in the context already is used in place of HTTP.
void installConnector(context::AppContext& context);

}  // namespace game::player
