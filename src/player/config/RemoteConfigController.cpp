/*
 * Decides from integer flags whether a player counts as a non-payer, a likely spender or likely to
 * churn. The constructor sets the defaults, initialize() starts the fetch, and onFetched() then
 * runs each flag through checkRemoteParamChanged(). The decision is stored as an analytics flag of
 * the user, and a stored one, positive or negative, is not made again. Emulated values take the
 * same path.
 */
#include "player/config/RemoteConfigController.h"

#include <fmt/format.h>

#include "net/ApiConnector.h"
#include "platform/base/Log.h"
#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"
#include "player/analytics/Trackers.h"
#include "player/analytics/trackers/AmplitudeTracker.h"
#include "player/analytics/trackers/FirebaseTracker.h"
#include "player/commands/SettingsCommands.h"
#include "player/user/User.h"
#include "shell/MainThreadHelper.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

namespace {

constexpr const char* REMOTE_CHANNEL = "Remote";
// The default of the three flags. It leaves a decision open, so a later fetch can still make it.
constexpr int FLAG_NOT_SENT = -1;
constexpr int FLAG_FOR_EVERYBODY = 0;

void reportDecision(std::string_view paramName, std::string_view analyticsFlag, bool decision) {
    Trackers::setUserProperty(analyticsFlag, decision);
    const Trackers& trackers = Trackers::getInstance();
    for (const char* event : {"Start Session", "LevelStart"}) {
        trackers.amplitude().sendExtraParamOnce(event, analyticsFlag, decision);
    }
    // This event carries the flag's name without the decision, and it is sent for a negative
    // decision too.
    trackers.firebase().sendEvent(paramName);
}

}  // namespace

RemoteConfigController& RemoteConfigController::getInstance() {
    return context::AppContext::get<RemoteConfigController>();
}

RemoteConfigController::RemoteConfigController(IRemoteConfigService& service) : _service(service) {
    _service.setDefaults({{EASY_LEVELS, FLAG_NOT_SENT}, {VIDEO_ADS, FLAG_NOT_SENT}, {WILL_SPEND, FLAG_NOT_SENT}});
}

void RemoteConfigController::initialize() {
    Cc::logch(REMOTE_CHANNEL, "Fetching...");
    const Delegate<void()> decide(this, &RemoteConfigController::onFetched);
    // The service may call back on any thread, while the decision changes the user and sends
    // commands, so it is passed to the main thread.
    _service.fetch([decide] { shell::MainThreadHelper::call(decide); });
}

int RemoteConfigController::getIntParam(std::string_view name) const {
    const auto emulated = _emulatedFlags.find(name);
    // The emulated value wins by being present, not by being nonzero, so a flag can be emulated as
    // 0.
    return emulated != _emulatedFlags.end() ? emulated->second : _service.getIntParam(name);
}

bool RemoteConfigController::targetsPlayer(std::string_view name) const {
    const int group = getIntParam(name);
    // A flag of 0 targets each group, and another value targets the group with that number: 2 is
    // true for group 2 and false for group 1.
    return group == FLAG_FOR_EVERYBODY || group == shell::ApplicationConfig::getInstance().testAB();
}

void RemoteConfigController::emulateRemoteFlag(const std::string& flag, int value) {
    _emulatedFlags[flag] = value;
    // Decides at once, without a fetch. For a flag that the player already has a decision on, the
    // new value changes what the getters return but not that decision.
    onFetched();
}

void RemoteConfigController::onFetched() {
    Cc::logch(REMOTE_CHANNEL, "Config fetched");
    if (checkRemoteParamChanged(VIDEO_ADS, "FirebaseNonPayer")) {
        Cc::logch(REMOTE_CHANNEL, "Non payer detected! Video ads activated.");
    }
    if (checkRemoteParamChanged(WILL_SPEND, "FirebaseWillPayer")) {
        Cc::logch(REMOTE_CHANNEL, "will_spend");
    }
    // True is returned just when a positive decision is first made, so later fetches do not
    // activate the bonus again.
    if (checkRemoteParamChanged(EASY_LEVELS, "FirebaseWillChurn")) {
        Cc::logch(REMOTE_CHANNEL, "Churn player detected! Adding bonuses");
        User::instance().activateWillChurnBonus();
    }
}

bool RemoteConfigController::checkRemoteParamChanged(std::string_view paramName, std::string_view analyticsFlag) {
    User& user = User::instance();
    // Before the user is loaded nothing is decided or stored, and the flag waits for the next call
    // of onFetched().
    if (!user.loaded() || !user.getAnalyticsFlag(analyticsFlag).isNull()) {
        return false;
    }
    const int value = getIntParam(paramName);
    Cc::logch(REMOTE_CHANNEL, fmt::format("{} = {}", paramName, value));
    if (value == FLAG_NOT_SENT) {
        return false;
    }
    const bool decision = targetsPlayer(paramName);
    // The command sets the flag too, but only in a later frame, and until then it must not be decided again.
    user.setAnalyticsFlag(analyticsFlag, decision);
    net::ApiConnector::getInstance().call(make<MethodSetAnalyticsFlag>(analyticsFlag, decision));
    reportDecision(paramName, analyticsFlag, decision);
    return decision;
}

}  // namespace game::player
