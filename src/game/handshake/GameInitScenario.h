#pragma once

#include "flow/InitScenario.h"
#include "platform/tween/Tween.h"

namespace game::app {

/// The handshake with the server that comes before the first screen: the clock, the version file, then the game's
/// configuration, the mail, the social network and the player side by side. It dispatches "complete" once per run, when
/// the player and the social side are there.
///
/// Failures are the connector's business: a phone goes offline and the commands answer from the store.
class GameInitScenario : public flow::InitScenario {
public:
    void construct() override;

    virtual void initApi();
    /// Runs the handshake again, for another login.
    void reload();
    bool completed() const override { return _completed; }

protected:
    virtual void startReload() { initApi(); }
    void loadUser();
    virtual void onUserDataReceived(const Value& reply);
    /// False, and the game ends with its error dialog, when the reply is an error.
    static bool requireResponse(const Value& reply);

    bool _socialUserLoaded = false;

private:
    void onSyncTime(const Value& reply);
    void completeLoadVersions(events::Event& event);
    void onGameConfig(const Value& reply);
    void userSocialParams();
    void onSocialConnect(events::Event& event);
    void checkPermissions();
    virtual void initSession();
    void checkComplete();

    bool _userLoaded = false;
    bool _completed = false;
    tween::Tween _creepingProgress;
};

}  // namespace game::app
