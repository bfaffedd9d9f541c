#pragma once

#include <optional>
#include <vector>

#include "platform/engine/WebRequest.h"
#include "player/analytics/trackers/OfflineEvents.h"

namespace game::player {

/// Posts named events to the game's own collector. A burst of events leaves as one batch, a few seconds after the last
/// of them; changes of user properties ride on the next event. What can't be delivered is stored, and leaves with a
/// later batch of the same player.
///
/// Start parameters: "allowSendingKelvoraAnalyticsEvents" (off unless true), "analyticsKelvoraApiUrl",
/// "analyticsKelvoraEvents" (the only types that are sent), "userId" and "token".
class KelvoraTracker : public Object {
public:
    KelvoraTracker();
    /// Stores the events that have not been delivered.
    void dispose() override;

    void updateUserIdFrovServerVars(const Value& startParameters);
    void setToken(std::string_view token) { _token = token; }

    void trackEvent(std::string_view event, const Value& params = {});
    /// Unless another event takes the change along within a few seconds, the event "identify" does.
    void setUserProperty(std::string_view key, const Value& value);

private:
    bool availableSend() const;
    void identify() { trackEvent("identify"); }
    Value createEventData(std::string_view event, const Value& params);
    void sendArrayEvents();
    void postBatch();
    void onBatchPosted(const engine::WebReply& reply);
    void addOfflineEvent(Value record);
    void storeAll(ValueList& records);

    Ref<OfflineEvents> _offlineEvents;
    /// The records that wait for the next batch.
    ValueList _queueEvents;
    /// The batch that is under way: its new records, and those that are also in _offlineEvents.
    ValueList _postedNew;
    ValueList _postedStored;
    std::vector<std::string> _allowTypes;
    /// Changed since the last record was made.
    Value _userProperties = Value::map();
    std::optional<std::string> _userId;
    std::string _token;
    std::string _apiUrl;
    bool _enabled = false;
};

}  // namespace game::player
