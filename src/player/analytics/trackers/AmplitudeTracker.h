#pragma once

#include <vector>

#include "platform/engine/WebRequest.h"
#include "player/analytics/sdk/IAmplitudeSdk.h"
#include "player/analytics/trackers/OfflineEvents.h"

namespace game::player {

class FirebaseTracker;

/// Sends named events through the Amplitude SDK, and mirrors them to Firebase. Without a connection it stores the
/// important ones, and posts them to Amplitude's batch endpoint itself when the next event finds one.
///
/// Start parameters: "analyticsAmplitude" (the API key), "amplitudeUserId", "analyticsAmplitudeEventsExclude", and
/// "analyticsAmplitudeHost", without which nothing is posted.
class AmplitudeTracker : public Object {
public:
    AmplitudeTracker(IAmplitudeSdk& sdk, FirebaseTracker& mirror);
    void dispose() override;

    void init(const Value& startParameters);
    void updateUserIdFrovServerVars(const Value& startParameters);

    /// Adds the extra parameters to the map, and "offline" when the event is stored.
    void trackAmplitude(std::string_view event, Value params);
    /// The next event of this type carries the parameter, also if that is in a later run.
    void sendExtraParamOnce(std::string_view event, std::string_view name, const Value& value);
    void setUserProperty(std::string_view key, const Value& value, bool once);

private:
    void applyExtraParams(std::string_view event, Value& params);
    void saveExtraParams() const;
    void addOfflineEvent(std::string_view event, Value params);
    void sendOldEvents();
    void onOldEventsPosted(const engine::WebReply& reply);

    IAmplitudeSdk& _sdk;
    FirebaseTracker& _mirror;
    Ref<OfflineEvents> _offlineEvents;
    /// The stored records whose post is under way.
    ValueList _posted;
    /// Maps of parameters, by event type.
    Value _extraParamsPerEvent = Value::map();
    std::vector<std::string> _excludeTypes;
    std::optional<std::string> _amplitudeId;
    std::string _apiKey;
    std::string _host;
};

}  // namespace game::player
