/*
 * Takes named events through a chain of steps: exclusion, one-time extra parameters, the Firebase
 * mirror, and then the SDK or the offline store. Each event that isn't excluded also serves as the
 * occasion to post what was stored earlier, so no timer is needed. One cookie holds both the
 * stored events and the waiting extra parameters, which lets them outlast a run. The list _posted
 * doubles as the sign that a post is under way.
 */
#include "player/analytics/trackers/AmplitudeTracker.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/base/Json.h"
#include "platform/engine/Device.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Web.h"
#include "player/analytics/trackers/FirebaseTracker.h"
#include "player/analytics/trackers/trackerRules.h"
#include "player/time/TimeUtil.h"
#include "services/device/InternetExtension.h"

namespace game::player {

using services::InternetExtension;

namespace {

constexpr const char* AMPLITUDE_CHANNEL = "Amplitude";
constexpr const char* AMPLITUDE_COOKIE = "amplitude_cookie";
constexpr const char* AMPLITUDE_FAILURE = "Amplitude error: ";
constexpr const char* EXTRA_PARAMS_KEY = "extra";

/// All other events are dropped while there is no connection.
constexpr std::string_view OFFLINE_EVENTS_LIST[] = {"Start Session", "End Session", "LevelStart",    "LevelEnd",
                                                    "GameChange",    "EventStart",  "EventComplete", "LocationComplete",
                                                    "LocationStart", "LivesBought", "Tutorial"};

}  // namespace

AmplitudeTracker::AmplitudeTracker(IAmplitudeSdk& sdk, FirebaseTracker& mirror)
    : _sdk(sdk), _mirror(mirror), _offlineEvents(make<OfflineEvents>(AMPLITUDE_COOKIE, "events")) {
    // Parameters still waiting from an earlier run. Missing or unreadable text counts as none, and
    // entries that aren't maps are skipped.
    const Value stored = readJson(services::Cookie(AMPLITUDE_COOKIE).getString(EXTRA_PARAMS_KEY)).value_or(Value());
    for (const auto& [event, params] : stored.entries()) {
        if (params.isMap()) {
            _extraParamsPerEvent.set(event, params);
        }
    }
}

void AmplitudeTracker::dispose() {
    _offlineEvents->dispose();
}

void AmplitudeTracker::init(const Value& startParameters) {
    _apiKey = startParameters["analyticsAmplitude"].asString();
    Cc::logch(AMPLITUDE_CHANNEL, "init");
    callSdk(AMPLITUDE_FAILURE, [&] { _sdk.initAmplitude(_apiKey); });
    // Follows the SDK's init, as it passes the user id on to the SDK.
    updateUserIdFrovServerVars(startParameters);
}

void AmplitudeTracker::updateUserIdFrovServerVars(const Value& startParameters) {
    const Value& id = startParameters["amplitudeUserId"];
    _amplitudeId = id.isNull() ? std::nullopt : std::optional(id.toText());
    _host = startParameters["analyticsAmplitudeHost"].asString();
    // "/httpapi" is appended later, so a slash at the end would be doubled.
    if (_host.ends_with('/')) {
        _host.pop_back();
    }
    // An empty list leaves the earlier exclusions in force.
    if (auto excluded = splitEventTypes(startParameters["analyticsAmplitudeEventsExclude"]); !excluded.empty()) {
        _excludeTypes = std::move(excluded);
    }
    Cc::logch(AMPLITUDE_CHANNEL, "setUserId", id);
    callSdk(AMPLITUDE_FAILURE, [&] { _sdk.setUserId(_amplitudeId); });
}

void AmplitudeTracker::setUserProperty(std::string_view key, const Value& value, bool once) {
    Cc::logch(AMPLITUDE_CHANNEL, "setUserProperty", key, value, once);
    callSdk(AMPLITUDE_FAILURE, [&] { _sdk.setUserProperty(key, value.toText(), once); });
}

void AmplitudeTracker::trackAmplitude(std::string_view event, Value params) {
    // Checked first, so an excluded event isn't mirrored and doesn't use up the extra parameters
    // waiting for it.
    if (std::ranges::count(_excludeTypes, event) > 0) {
        return;
    }
    // Done before mirroring, so that Firebase gets the extra parameters too.
    applyExtraParams(event, params);
    _mirror.trackEvent(event, params);
    sendOldEvents();
    // Holds back only this event's way to Amplitude; the mirror and the stored events have been
    // served by now.
    if (!maySendNamedEvents()) {
        return;
    }
    if (InternetExtension::isConnectionAvaliable()) {
        // The SDK takes the properties as JSON text, so an event without any is given an empty
        // object.
        const std::string properties = params.isNull() ? "{}" : writeJson(params);
        Cc::logch(AMPLITUDE_CHANNEL, event, properties);
        callSdk(AMPLITUDE_FAILURE, [&] { _sdk.logEvent(event, properties); });
    } else {
        Cc::logch(AMPLITUDE_CHANNEL, fmt::format("Add offline event:{}", event));
        addOfflineEvent(event, params);
    }
}

void AmplitudeTracker::sendExtraParamOnce(std::string_view event, std::string_view name, const Value& value) {
    Value params = _extraParamsPerEvent.edit(event);
    params.set(name, value);
    _extraParamsPerEvent.set(event, params);
    // Saved at once, since the event may not come before the game is closed. A second value for
    // the same name replaces the first.
    saveExtraParams();
}

void AmplitudeTracker::applyExtraParams(std::string_view event, Value& params) {
    for (const auto& [name, value] : _extraParamsPerEvent[event].entries()) {
        // An extra parameter wins over one of the same name that came with the event.
        params.set(name, value);
    }
    // The cookie is written only if something was removed, which spares a flush for each ordinary
    // event.
    if (_extraParamsPerEvent.remove(event)) {
        saveExtraParams();
    }
}

void AmplitudeTracker::saveExtraParams() const {
    services::Cookie(AMPLITUDE_COOKIE).setString(EXTRA_PARAMS_KEY, writeJson(_extraParamsPerEvent));
    services::Cookie::flush();
}

void AmplitudeTracker::addOfflineEvent(std::string_view event, Value params) {
    if (std::ranges::count(OFFLINE_EVENTS_LIST, event) == 0) {
        return;
    }
    params.set("offline", true);
    Value record = Value::map();
    // Without a known id the field is left out, and sendOldEvents() fills it in once there is one.
    if (_amplitudeId) {
        record.set("user_id", *_amplitudeId);
    }
    record.set("device_id", engine::Engine::current().device().id());
    record.set("event_type", event);
    record.set("event_properties", params.clone());  // the sender may go on using its map
    // The time of the event itself, as the post may follow much later.
    record.set("time", TimeUtil::localTime());
    _offlineEvents->add(record);
}

void AmplitudeTracker::sendOldEvents() {
    // An unfinished post blocks another, which would send the same records twice. A user id is
    // required because records stored without one are given the current id.
    if (_offlineEvents->records().empty() || !_posted.empty() || !_amplitudeId || !isSafeCollectorUrl(_host) ||
        !InternetExtension::isConnectionAvaliable()) {
        return;
    }
    _posted = _offlineEvents->records();
    Cc::logch(AMPLITUDE_CHANNEL, fmt::format("Sending offline events:{}", _posted.size()));
    engine::Engine& engine = engine::Engine::current();
    for (Value& record : _posted) {
        // A record that has an id may be another player's.
        if (!record.has("user_id")) {
            record.set("user_id", *_amplitudeId);
        }
        // Set again on every record, so that all carry the id the device has now.
        record.set("device_id", engine.device().id());
    }
    // All records travel in one form field, as a JSON list.
    const engine::WebForm form{{"api_key", _apiKey}, {"event", writeJson(Value::list(_posted))}};
    engine.web().start({.url = _host + "/httpapi", .body = form}, {this, &AmplitudeTracker::onOldEventsPosted});
}

/// After a failure the records stay, and the next event posts them again.
void AmplitudeTracker::onOldEventsPosted(const engine::WebReply& reply) {
    // Emptied whatever the outcome, because a list left filled would block every later post.
    const ValueList posted = std::exchange(_posted, {});
    if (reply.error.empty()) {
        // Removes just the records that were posted; events stored in the meantime wait for the
        // next post.
        _offlineEvents->remove(posted);
    }
}

}  // namespace game::player
