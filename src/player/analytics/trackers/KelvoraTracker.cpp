/*
 * Collects events into records and posts them in batches to the collector. trackEvent() filters an
 * event and puts its record into the queue, or into the offline store when sending is impossible;
 * after a quiet period sendArrayEvents() joins the queue with the player's stored records, and
 * postBatch() sends them. onBatchPosted() then settles what was delivered. The two posted lists
 * also serve as a lock: while either holds a record, no other batch starts.
 */
#include "player/analytics/trackers/KelvoraTracker.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/board/Utils.h"
#include "platform/base/Json.h"
#include "platform/base/Numbers.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Web.h"
#include "platform/tween/Delayed.h"
#include "player/analytics/trackers/trackerRules.h"
#include "player/time/TimeUtil.h"
#include "services/device/InternetExtension.h"

namespace game::player {

using services::InternetExtension;
using tween::Delayed;

namespace {

constexpr const char* KELVORA_CHANNEL = "KelvoraTracker";
/// Seconds without a further event before a batch leaves.
constexpr double QUIET_PERIOD = 5;
/// The player whose event a record is; missing when none was known. It is stored, but not sent.
constexpr const char* RECORD_OWNER = "userId";

}  // namespace

KelvoraTracker::KelvoraTracker() : _offlineEvents(make<OfflineEvents>("kelvora_cookie", "kelvora_events")) {}

// _postedStored needs no saving, because its records are still in _offlineEvents. That store is
// disposed of last, so that it writes what the two calls before have added.
void KelvoraTracker::dispose() {
    storeAll(_postedNew);  // if they did arrive, the collector recognises the repeated records by their ids
    storeAll(_queueEvents);
    _offlineEvents->dispose();
}

void KelvoraTracker::updateUserIdFrovServerVars(const Value& startParameters) {
    _enabled = startParameters["allowSendingKelvoraAnalyticsEvents"].asBool();
    _apiUrl = startParameters["analyticsKelvoraApiUrl"].asString();
    _allowTypes = splitEventTypes(startParameters["analyticsKelvoraEvents"]);
    // Without a connection the id known so far stays, and records keep getting an owner.
    if (InternetExtension::isConnectionAvaliable()) {
        const Value& id = startParameters["userId"];
        Cc::logch(KELVORA_CHANNEL, fmt::format("userId old:{}, new: {}", _userId.value_or("null"), id.toText()));
        _userId = id.isNull() ? std::nullopt : std::optional(id.toText());
    }
    setToken(startParameters["token"].asString());
    setUserProperty("userId", _userId ? Value(*_userId) : Value());
}

void KelvoraTracker::setUserProperty(std::string_view key, const Value& value) {
    _userProperties.set(key, value);
    // Each change restarts the wait, so a run of changes ends in one "identify". While the tracker
    // is off, changes just gather for a later record.
    Delayed::killCallsTo(this, &KelvoraTracker::identify);
    if (_enabled) {
        Delayed::call(QUIET_PERIOD, this, &KelvoraTracker::identify);
    }
}

void KelvoraTracker::trackEvent(std::string_view event, const Value& params) {
    // "identify" passes this filter too. If it isn't among the allowed types, the changed
    // properties stay until an allowed event takes them.
    if (!_enabled || !maySendNamedEvents() || std::ranges::count(_allowTypes, event) == 0) {
        return;
    }
    Cc::logch(KELVORA_CHANNEL, event);
    Delayed::killCallsTo(this, &KelvoraTracker::sendArrayEvents);
    Value record = createEventData(event, params);
    if (availableSend()) {
        _queueEvents.push_back(record);
        // The wait starts anew with each event: events at 0, 3 and 6 seconds leave together at 11.
        Delayed::call(QUIET_PERIOD, this, &KelvoraTracker::sendArrayEvents);
    } else {
        addOfflineEvent(record);
    }
}

bool KelvoraTracker::availableSend() const {
    // sendArrayEvents() and postBatch() dereference _userId without a check of their own and rely
    // on this one.
    return _userId && isSafeCollectorUrl(_apiUrl) && InternetExtension::isConnectionAvaliable();
}

Value KelvoraTracker::createEventData(std::string_view event, const Value& params) {
    // The record made here takes the waiting properties along, so a separate "identify" is no
    // longer needed.
    Delayed::killCallsTo(this, &KelvoraTracker::identify);
    // The exchange empties _userProperties, so a change travels with one record only. Both
    // property sets are stored as JSON text, not as nested maps.
    Value record = Value::map({{"eventType", event},
                               {"eventId", match3::Utils::uuid()},
                               {"eventTimeUTCTimeStamp", TimeUtil::localTimeSeconds()},
                               {"eventProperties", params.isNull() ? "{}" : writeJson(params)},
                               {"userProperties", writeJson(std::exchange(_userProperties, Value::map()))}});
    if (_userId) {
        record.set(RECORD_OWNER, *_userId);
    }
    return record;
}

void KelvoraTracker::sendArrayEvents() {
    if (!_postedNew.empty() || !_postedStored.empty()) {  // one batch at a time
        Delayed::call(QUIET_PERIOD, this, &KelvoraTracker::sendArrayEvents);
        return;
    }
    if (!availableSend()) {
        // The connection or the id may have gone during the wait; the records then move to the
        // store.
        storeAll(_queueEvents);
        return;
    }
    // A batch goes with one player's token, so the records of another wait until that player is back.
    const auto isOwn = [this](const Value& record) { return record[RECORD_OWNER].asString(*_userId) == *_userId; };
    for (Value& record : std::exchange(_queueEvents, {})) {
        isOwn(record) ? _postedNew.push_back(record) : addOfflineEvent(record);
    }
    // These are copied, not taken out, so they remain stored if the post fails. A record made
    // before any id was known has no owner, and isOwn counts it as the current player's.
    std::ranges::copy_if(_offlineEvents->records(), std::back_inserter(_postedStored), isOwn);
    if (!_postedNew.empty() || !_postedStored.empty()) {
        postBatch();
    }
}

void KelvoraTracker::postBatch() {
    Value events = Value::list();
    for (const ValueList* records : {&_postedNew, &_postedStored}) {
        for (const Value& record : *records) {
            // The owner is removed from a clone, because the record itself may have to be stored
            // again with it.
            Value sent = record.clone();
            sent.remove(RECORD_OWNER);
            events.append(sent);
        }
    }
    Cc::logch(KELVORA_CHANNEL, fmt::format("Sending list events:{}, userId: {}", events.size(), *_userId));
    const std::string batchId = match3::Utils::uuid();
    const engine::WebForm form{{"userId", *_userId},
                               {"userToken", _token},
                               {"eventId", batchId},
                               {"eventTimeUTCTimeStamp", numberToText(TimeUtil::localTimeSeconds())},
                               {"events", writeJson(events)}};
    engine::Engine::current().web().start(
        {.url = fmt::format("{}/{}?uuid={}", _apiUrl, *_userId, batchId), .body = form},
        {this, &KelvoraTracker::onBatchPosted});
}

void KelvoraTracker::onBatchPosted(const engine::WebReply& reply) {
    if (reply.error.empty()) {
        // Must run before _postedStored is cleared, since that list tells which records to remove.
        // After an error only the new records need storing.
        _offlineEvents->remove(_postedStored);
        _postedNew.clear();
    } else {
        storeAll(_postedNew);
    }
    // With both lists empty, the next batch may start.
    _postedStored.clear();
}

void KelvoraTracker::addOfflineEvent(Value record) {
    Cc::logch(KELVORA_CHANNEL, "Sender add offline event: " + record["eventType"].asString());
    // The properties are JSON text, so they are read, marked and written back: "{}" becomes an
    // object with "offline" set to true.
    Value properties = readJson(record["eventProperties"].asString()).value_or(Value());
    properties.set("offline", true);
    record.set("eventProperties", writeJson(properties));
    _offlineEvents->add(record);
}

void KelvoraTracker::storeAll(ValueList& records) {
    for (Value& record : std::exchange(records, {})) {
        addOfflineEvent(record);
    }
}

}  // namespace game::player
