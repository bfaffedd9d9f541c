/*
 * Measures a session, gathers its closing record and hands the start and end reports to the
 * trackers. Application events drive it: a pause counts the time and saves the record in the
 * preferences, a return starts the clock again, and an exit or restart sends the record at once. A
 * saved record whose session never came back is sent by the next startSession(), ahead of the new
 * session's own event. The preference behind LAST_SESSION_PAUSED tells whether such a record is
 * waiting. Other code writes through the static setters, which find the manager in the
 * application's context.
 */
#include "player/analytics/session/SessionManager.h"

#include <fmt/chrono.h>

#include <cmath>

#include "platform/base/Json.h"
#include "platform/base/Numbers.h"
#include "player/M3Repository.h"
#include "player/analytics/Trackers.h"
#include "player/analytics/eventValues.h"
#include "player/analytics/session/AmplitudeErrorParams.h"
#include "player/analytics/vocabulary/CategoryCommon.h"
#include "player/time/TimeUtil.h"
#include "player/time/localDate.h"
#include "player/user/DailyBonusData.h"
#include "player/user/User.h"
#include "services/device/VersionExtension.h"
#include "services/storage/LocalData.h"
#include "shell/AppStage.h"
#include "shell/BasePreloaderEvent.h"
#include "shell/states/StateIds.h"

namespace game::player {

using context::AppContext;
using services::LocalData;
using services::VersionExtension;

namespace {

// Keys of the preferences.
constexpr const char* SESSION_NUM = "session_num";
constexpr const char* LAST_SESSION_END_TIME = "last_session_end_time";
constexpr const char* LAST_SESSION_PAUSED = "last_session_paused";
constexpr const char* FIRST_SESSION_PASSED = "first_session_pass_flag";

constexpr std::string_view REPLAY_FIELD = "replay";

using FieldType = SessionEndField::Type;

// Saving and restoring walk this table and those of the modules, so a key has to be listed to
// outlive a game killed during a pause. A record that is sent without a restart goes out whole,
// listed or not.
constexpr SessionEndField SESSION_END_FIELDS[] = {
    {"Place", FieldType::Text},
    {"ErrorList", FieldType::Text},
    {"ErrorDetails", FieldType::Text},
    {"ErrorType", FieldType::Text},
    {"ErrorLevel", FieldType::Int},
    {REPLAY_FIELD, FieldType::Text},
    {"LoadingError", FieldType::Bool},
    {"LoadingTime", FieldType::Int},
    {"TotalCoins", FieldType::Int},
    {"SessionLength", FieldType::Float},
    {"FirstSession", FieldType::Bool},
    {"DailyBonusRewards", FieldType::Text},
    {"DailyBonusStage", FieldType::Int},
    {"DailyBonusTime", FieldType::Text},
    {"PortraitOrientation", FieldType::Int},
    {"VideoAdsGeneratedMoves", FieldType::Int},
    {"VideoAdsViewedMoves", FieldType::Int},
    {"VideoAdsGeneratedLives", FieldType::Int},
    {"VideoAdsViewedLives", FieldType::Int},
    {"UpdateShow", FieldType::Int},
    {"CoinsSpentDetails", FieldType::Text},
};

// "Place" is stored under "LAST_SESSION_Place".
std::string storedFieldName(const SessionEndField& field) {
    return "LAST_SESSION_" + std::string(field.key);
}

void storeField(const SessionEndField& field, const Value& value) {
    LocalData& store = LocalData::getInstance();
    const std::string name = storedFieldName(field);
    switch (field.type) {
        case FieldType::Int:
            return store.setInt(name, value.asInt());
        case FieldType::Float:
            return store.setFloat(name, value.asDouble());
        case FieldType::Bool:
            // The comparison with 1 is for flags that were set as a number, as endSession() does
            // with "FirstSession".
            return store.setInt(name, value.asBool() || value == 1);
        case FieldType::Text:
        case FieldType::List:
        case FieldType::Map:
            return store.setString(name, value.toText());
    }
}

// Must mirror storeField(): a flag comes back as a real bool, and a list or map is parsed from its
// text, with null for text that isn't JSON.
Value storedField(const SessionEndField& field) {
    const LocalData& store = LocalData::getInstance();
    const std::string name = storedFieldName(field);
    switch (field.type) {
        case FieldType::Text:
            return store.getString(name);
        case FieldType::Int:
            return store.getInt(name);
        case FieldType::Float:
            return store.getFloat(name);
        case FieldType::Bool:
            return store.getInt(name) == 1;
        case FieldType::List:
        case FieldType::Map:
            break;
    }
    return readJson(store.getString(name)).value_or(Value());
}

}  // namespace

SessionManager& SessionManager::getInstance() {
    return AppContext::get<SessionManager>();
}

void SessionManager::construct() {
    using shell::BasePreloaderEvent;
    const auto on = [this](events::EventDispatcher& dispatcher, const char* type, auto action) {
        dispatcher.addEventListener(
            type, Delegate<void(events::Event&)>::closure(this, [action](events::Event&) { action(); }));
    };
    shell::AppStage& stage = shell::AppStage::getInstance();
    on(stage, BasePreloaderEvent::ON_PAUSE, [this] { endSession(true); });
    on(stage, BasePreloaderEvent::ON_EXIT, [this] { endSession(false); });
    on(stage, BasePreloaderEvent::ON_RESTART, [this] { endSession(false); });
    on(stage, BasePreloaderEvent::ON_RETURN_TO_GAME, [this] { resume(); });
    on(stage, BasePreloaderEvent::ON_RELOAD_BY_TIMEOUT, [this] { onReloadByTimeout(); });
    // A resize may turn the screen, so the time up to now is counted under the old orientation
    // before the new one is noted.
    on(*M3Repository::getInstance().resizer(), shell::GameResizer::GAME_RESIZE, [this] { countTime(); });
}

void SessionManager::startSession() {
    if (_sessionStarted) {
        return;
    }
    // The record has to be empty before an old one is restored into it, since restoring only sets
    // the keys that were saved and would leave others in place.
    initSessionEndParams();
    // Comes before the new number and "Start Session", so that the trackers get the old session's
    // end first.
    endLastSessionPaused();

    LocalData& store = LocalData::getInstance();
    const int sessionNum = toInt(store.getInt(SESSION_NUM) + 1.0);
    // Stored before startParams() is called, which reads the number back from the preferences.
    store.setInt(SESSION_NUM, sessionNum);
    Trackers::setUserProperty("SessionNum", sessionNum);
    Trackers::setUserProperty("BuildVersion", VersionExtension::clientBuildVersion());
    Trackers::trackAmplitude("Start Session", startParams());

    _sessionStarted = true;
    _sessionLength = _portraitTotalTime = 0;
    // Needs _sessionStarted to be true already, otherwise the clock would not start.
    resume();
}

Value SessionManager::startParams() const {
    const LocalData& store = LocalData::getInstance();
    Value params = Value::map({{"BundleVersion", VersionExtension::bundleVersion()}});
    if (const double lastEnd = store.getFloat(LAST_SESSION_END_TIME); lastEnd > 0) {
        // Hours since the last pause or end: 7200 seconds give 2. The parameter is left out when
        // no end time has been stored.
        params.set("RestTime", toInt((TimeUtil::localTimeSeconds() - lastEnd) / 3600));
    }
    params.set("SessionNum", store.getInt(SESSION_NUM));
    params.set("Coins", User::instance().currency().coins);
    forEachModule([&](const ISessionManagerModule& module) { module.fillStartParamsDictionary(params); });
    return params;
}

// Handles both a pause, after which the session may go on, and a real end. An exit during a pause
// is fine: the clock is stopped by then, so countTime() adds nothing and the length stays as it
// was.
void SessionManager::endSession(bool paused) {
    if (!_sessionStarted) {
        return;
    }
    countTime();
    // Stops the clock. It must follow countTime(), which needs the old mark to add the last
    // stretch.
    _countedUntil.reset();
    _sessionEndParams.set("SessionLength", _sessionLength);
    _sessionEndParams.set("PortraitOrientation", getPortraitPercent());

    LocalData& store = LocalData::getInstance();
    if (store.getInt(FIRST_SESSION_PASSED) == 0) {
        _sessionEndParams.set("FirstSession", 1);
        // A pause leaves the flag at 0, because the session may still go on and has to be marked
        // as the first again when it ends. If it never comes back, endLastSessionPaused() sets the
        // flag.
        store.setInt(FIRST_SESSION_PASSED, !paused);
    }
    store.setFloat(LAST_SESSION_END_TIME, TimeUtil::localTimeSeconds());
    // At a real end this writes 0, so that the next start doesn't report the same session again.
    store.setInt(LAST_SESSION_PAUSED, paused);
    if (paused) {
        saveSessionEnd();
    } else {
        _sessionStarted = false;
        sendEndSession();
    }
    // Written out now, since a game in the background may be killed without another chance.
    store.manualFlush();
}

// Does nothing while the clock runs: moving the mark then would lose the seconds not yet counted.
void SessionManager::resume() {
    if (_sessionStarted && !_countedUntil) {
        // The session is alive again, so its saved copy must not be reported as an ended one. The
        // saved values can stay, as the next pause overwrites or deletes each of them.
        LocalData::getInstance().setInt(LAST_SESSION_PAUSED, 0);
        _countedUntil = TimeUtil::localTimeSeconds();
        // Adds next to nothing to the length; it is called for the orientation, which may have
        // changed during the pause.
        countTime();
    }
}

// Reports the paused session from its saved copy and leaves the manager ready for a new
// startSession(). It relies on the pause flag still being 1; once resume() has cleared it, nothing
// is sent here.
void SessionManager::onReloadByTimeout() {
    if (std::exchange(_sessionStarted, false)) {
        endLastSessionPaused();
    }
}

void SessionManager::endLastSessionPaused() {
    LocalData& store = LocalData::getInstance();
    if (store.getInt(LAST_SESSION_PAUSED) != 1) {
        return;
    }
    restoreSessionEndParams();
    sendEndSession();
    store.setInt(LAST_SESSION_PAUSED, 0);
    // Has to be read before the record is cleared below.
    if (_sessionEndParams["FirstSession"].asBool()) {
        store.setInt(FIRST_SESSION_PASSED, 1);
    }
    initSessionEndParams();
}

void SessionManager::initSessionEndParams() {
    _sessionEndParams = Value::map();
    _replay.clear();
    // The modules come last, so that what they write lands in the new record.
    forEachModule([](ISessionManagerModule& module) { module.initSessionEndParams(); });
}

void SessionManager::countTime() {
    if (_countedUntil) {
        const double now = TimeUtil::localTimeSeconds();
        // The mark moves to now in the same step, so no second is counted twice. With a mark of
        // 100 and a time of 130, 30 seconds are added.
        const double seconds = now - *std::exchange(_countedUntil, now);
        _sessionLength += seconds;
        // _isPortraitNow still holds the orientation noted by the previous call, which is the one
        // these seconds were spent in.
        _portraitTotalTime += _isPortraitNow ? seconds : 0;
    }
    _isPortraitNow = M3Repository::getInstance().isPortrait();
}

// The share of upright time in percent, rounded to steps of 5: 47 gives 45 and 48 gives 50. A
// session without any length gives 0.
int SessionManager::getPortraitPercent() const {
    constexpr int roundStep = 5;
    const double percent = _sessionLength > 0 ? _portraitTotalTime / _sessionLength * 100 : 0;
    return toInt(roundStep * std::floor(percent / roundStep + 0.5));
}

std::vector<SessionEndField> SessionManager::savedFields() const {
    std::vector<SessionEndField> fields(std::begin(SESSION_END_FIELDS), std::end(SESSION_END_FIELDS));
    forEachModule([&](const ISessionManagerModule& module) {
        std::ranges::copy(module.getSessionEndFields(), std::back_inserter(fields));
    });
    return fields;
}

void SessionManager::saveSessionEnd() const {
    for (const SessionEndField& field : savedFields()) {
        // The replay lives outside the record, in _replay. It is never null here, so an empty one
        // is stored as empty text.
        const Value value(field.key == REPLAY_FIELD ? Value(_replay) : Value(_sessionEndParams[field.key]));
        // A missing value is deleted, so that one of an earlier session isn't reported with this one.
        value.isNull() ? LocalData::getInstance().deleteKey(storedFieldName(field)) : storeField(field, value);
    }
}

void SessionManager::restoreSessionEndParams() {
    LocalData& store = LocalData::getInstance();
    for (const SessionEndField& field : savedFields()) {
        if (store.has(storedFieldName(field))) {
            setEndParam(field.key, storedField(field));
            // Each value is deleted once read, so it can't turn up in a later report.
            store.deleteKey(storedFieldName(field));
        }
    }
}

void SessionManager::sendEndSession() const {
    // The replay pieces go into a copy, so that the record itself keeps only what was set.
    Value params = _sessionEndParams.clone();
    addReplayPieces(params, _replay);
    Trackers::trackAmplitude("End Session", params);
}

void SessionManager::setEndParam(std::string_view name, const Value& value) {
    if (name == REPLAY_FIELD) {
        sendReplayForSessionEnd(value.asString());
    } else if (SessionManager* session = AppContext::find<SessionManager>()) {
        session->_sessionEndParams.set(name, value);
    }
}

void SessionManager::sendReplayForSessionEnd(std::string_view replay) {
    if (SessionManager* session = AppContext::find<SessionManager>()) {
        session->_replay = replay;
    }
}

// "replay" is not found here, because setEndParam() keeps it apart from the record.
Value SessionManager::getEndParam(std::string_view name) {
    SessionManager* session = AppContext::find<SessionManager>();
    return session ? session->_sessionEndParams.edit(name) : Value();
}

// Reads the text, changes one count and writes all of it back: {"wand":50} with 30 for "wand"
// becomes {"wand":80}. A missing name counts from 0, and text that isn't JSON is replaced.
void SessionManager::changeDict(std::string_view dictName, std::string_view paramName, int value) {
    Value counts = readJson(getEndParam(dictName).asString()).value_or(Value());
    counts.set(paramName, counts[paramName].asInt64() + value);
    setEndParam(dictName, writeJson(counts));
}

// A later error replaces an earlier one, so the record describes the last. "ErrorList" holds the
// untouched message, and "ErrorLevel" is 0 outside the level state.
void SessionManager::sendErrorForSessionEnd(std::string_view errorMessage) {
    const AmplitudeErrorParams error(errorMessage);
    const M3Repository& repository = M3Repository::getInstance();
    setEndParam("ErrorList", errorMessage);
    setEndParam("ErrorDetails", error.details);
    setEndParam("ErrorType", error.type);
    setEndParam("ErrorLevel", repository.getCurrentStateName() == shell::StateIds::LEVEL ? repository.currentLevel : 0);
}

void SessionManager::sendLoadingStateForSessionEnd(bool loading) {
    // Stays true if the session ends before the load is complete, which is how an interrupted load
    // shows in the report.
    setEndParam("LoadingError", loading);
    SessionManager* const session = AppContext::find<SessionManager>();
    // The first call that finds a manager sets the time, whichever value it brings. The flag isn't
    // raised again by startSession(), so later loads leave the time alone.
    if (session && std::exchange(session->_firstLoad, false)) {
        setEndParam("LoadingTime", TimeUtil::localTimeSeconds() - CategoryCommon::getInstance().gameStartTime);
    }
}

void SessionManager::sendCoinsForSessionEnd() {
    setEndParam("TotalCoins", User::instance().currency().coins);
}

void SessionManager::coinsSpentDetails(std::string_view nameItem, int value) {
    if (value != 0) {
        // The sign is dropped, so -30 and 30 both add 30 to the item's total.
        changeDict("CoinsSpentDetails", nameItem, toInt(std::fabs(value)));
    }
}

void SessionManager::sendDailyBonusInfo(const DailyBonusDayData* bonus) {
    if (bonus) {
        // Two of the item "wand" are written as "wand_2".
        setEndParam("DailyBonusRewards", fmt::format("{}_{}", bonus->item, bonus->count));
        setEndParam("DailyBonusStage", bonus->day);
        setEndParam("DailyBonusTime",
                    fmt::format("{:%Y-%m-%d %H:%M:%S}", localDate(TimeUtil::instance().serverTimeMs())));
    }
}

}  // namespace game::player
