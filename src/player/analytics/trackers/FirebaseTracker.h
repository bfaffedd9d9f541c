#pragma once

#include <set>
#include <string>

#include "player/analytics/sdk/IFirebaseSdk.h"
#include "services/storage/Cookie.h"

namespace game::player {

/// Sends events, user properties and purchases through the Firebase SDK. It is always on.
class FirebaseTracker : public Object {
public:
    explicit FirebaseTracker(IFirebaseSdk& sdk) : _sdk(sdk) {}

    /// Drops the events that are sent only once per installation, or once per run, when they have been sent.
    void sendEvent(std::string_view event, const Value& params = {});
    /// Sends any event, within the service's limits: the first 25 parameters that have at most 100 characters.
    void trackEvent(std::string_view event, const Value& params);
    void setUserProperty(std::string_view key, const Value& value);
    void trackPurchase(float dollars);

private:
    void markAsSended(std::string_view event);

    IFirebaseSdk& _sdk;
    std::set<std::string, std::less<>> _sessionEvents;
    services::Cookie _cookie{"firebase"};
};

}  // namespace game::player
