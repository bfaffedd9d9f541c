#pragma once

#include <string_view>

#include "platform/base/Value.h"

namespace game::player {

class AmplitudeTracker;
class AppsFlyerTracker;
class BillingItem;
class FirebaseTracker;
class GameAnalyticsTracker;
class KelvoraTracker;

/// The trackers, one for each analytics service, and the reports that go to several of them. The start parameters
/// switch each tracker on; see their headers.
class Trackers : public Object {
public:
    static Trackers& getInstance();

    /// The SDK ports must be members of the application's context.
    void construct() override;
    /// Saves the events that have not been delivered.
    void dispose() override;

    void init(const Value& startParameters);
    /// Takes the start parameters that a login has brought.
    void updateUserIdFrovServerVars(const Value& startParameters);

    /// A named event for Amplitude, its mirror in Firebase, and the game's own collector. The trackers may add to the
    /// map of parameters.
    static void trackAmplitude(std::string_view event, Value params = {});
    /// Passed on only when the value has changed in this run. With `once`, Amplitude keeps the first value it ever got.
    static void setUserProperty(std::string_view key, const Value& value, bool once = false);
    /// A real-money purchase that the server has verified.
    static void trackPurchase(const BillingItem& item);

    AmplitudeTracker& amplitude() const { return *_amplitude; }
    FirebaseTracker& firebase() const { return *_firebase; }
    GameAnalyticsTracker& gameAnalytics() const { return *_gameAnalytics; }
    KelvoraTracker& kelvora() const { return *_kelvora; }

private:
    Ref<GameAnalyticsTracker> _gameAnalytics;
    Ref<FirebaseTracker> _firebase;
    Ref<AmplitudeTracker> _amplitude;
    Ref<AppsFlyerTracker> _appsFlyer;
    Ref<KelvoraTracker> _kelvora;
    Value _userPropertiesCache = Value::map();
};

}  // namespace game::player
