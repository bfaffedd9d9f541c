#pragma once

#include "player/analytics/sdk/IGameAnalyticsClient.h"

namespace game::player {

/// Decides whether the events of Analytics go to GameAnalytics, and starts its client. It is on when the start
/// parameters have "analyticsSecretKey" and "analyticsGameKey"; for an administrator only in the modes "QA" and "DEV".
class GameAnalyticsTracker : public Object {
public:
    explicit GameAnalyticsTracker(IGameAnalyticsClient& client) : _client(client) {}

    /// Once in a run: a login doesn't change the decision.
    void configure();
    /// Null while the tracker is off.
    IGameAnalyticsClient* client() const { return _enabled ? &_client : nullptr; }

private:
    void onLogEvent(std::string_view text);

    IGameAnalyticsClient& _client;
    bool _enabled = false;
};

}  // namespace game::player
