#pragma once

#include "game/handshake/GameInitScenario.h"

namespace game::app {

/// A phone first logs its device in and uploads what was played offline. It never waits for a social network.
class GameInitScenarioMobile : public GameInitScenario {
public:
    void initApi() override;

private:
    /// Repeats only the login and the requests for the configuration and the player.
    void startReload() override;
    void onMobileLogin(const Value& reply);
    void onReloadMobileLogin(const Value& reply);
    void onSyncComplete(const Value& /*reply*/) { GameInitScenario::initApi(); }
    static bool parseLoginResponse(const Value& reply);
    void onUserDataReceived(const Value& reply) override;
    void initSession() override;
    void onNotificationsRegistered(const std::string& token);
};

}  // namespace game::app
