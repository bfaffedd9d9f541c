/*
 * Stands in for five SDK ports with one object that records calls and contacts no service. Each
 * method passes a name with the service as its prefix, and the arguments worth keeping, to note(),
 * which enters them in the script. The script can answer with an error, which reaches the caller
 * as an exception, so failing SDKs can be played through. Keys, secrets and receipts are kept out
 * of the record.
 */
#include "player/analytics/sdk/StandInAnalyticsSdks.h"

#include <stdexcept>

#include "platform/context/AppContext.h"

namespace game::player {

namespace {

// Keeps a missing text apart from an empty one: no value becomes a null Value, while an empty text
// stays a text.
Value textOrNull(const std::optional<std::string>& text) {
    return text ? Value(*text) : Value();
}

}  // namespace

void StandInAnalyticsSdks::install() {
    // The Amplitude port is checked on behalf of all five, because they are added together. A
    // context that brings its own Amplitude SDK therefore has to bring the other four as well.
    if (!context::AppContext::find<IAmplitudeSdk>()) {
        context::AppContext::current()
            .add<StandInAnalyticsSdks, IAmplitudeSdk, IAppsFlyerSdk, IFirebaseSdk, IGameAnalyticsClient,
                 IGameServicesSdk>();
    }
}

void StandInAnalyticsSdks::note(const char* name, std::initializer_list<Value> arguments) {
    // The call is noted before the outcome is examined, so a failing call is on record too.
    // Outcomes other than Error let the caller go on.
    if (script.note(name, Value::list(arguments)).outcome == Outcome::Error) {
        throw std::runtime_error(std::string(name) + " failed");
    }
}

// The key is dropped, so the entry shows only that the start took place.
void StandInAnalyticsSdks::initAmplitude(std::string_view /*apiKey*/) {
    note("Amplitude.init");
}

void StandInAnalyticsSdks::setUserId(const std::optional<std::string>& id) {
    note("Amplitude.setUserId", {textOrNull(id)});
}

void StandInAnalyticsSdks::logEvent(std::string_view type, std::string_view propertiesJson) {
    note("Amplitude.logEvent", {type, propertiesJson});
}

void StandInAnalyticsSdks::setUserProperty(std::string_view key, std::string_view value, bool once) {
    note("Amplitude.setUserProperty", {key, value, once});
}

void StandInAnalyticsSdks::initAppsFlyer(std::string_view /*developerKey*/, std::string_view appId) {
    note("AppsFlyer.init", {appId});
}

void StandInAnalyticsSdks::trackAppLaunch() {
    note("AppsFlyer.launch");
}

void StandInAnalyticsSdks::trackRichEvent(std::string_view name, const Value& values) {
    note("AppsFlyer.event", {name, Value(values)});
}

void StandInAnalyticsSdks::logFirebaseEvent(std::string_view name, const Value& params) {
    note("Firebase.logEvent", {name, Value(params)});
}

void StandInAnalyticsSdks::logPurchase(std::string_view currency, float value) {
    note("Firebase.logPurchase", {currency, value});
}

void StandInAnalyticsSdks::setFirebaseProperty(std::string_view key, std::string_view value) {
    note("Firebase.setUserProperty", {key, value});
}

// Only the build and the user id are noted; both keys are left out, and onLog is not called.
void StandInAnalyticsSdks::initGameAnalytics(const Settings& settings) {
    note("GameAnalytics.init", {settings.gameBuild, settings.userId});
}

void StandInAnalyticsSdks::newUserEvent(const User& user) {
    note("GameAnalytics.user",
         {user.gender, user.year, user.friends, user.facebookId, user.installCampaign, user.referrer});
}

// Of the place only the area is recorded, here and in the business and error events; the
// coordinates are dropped.
void StandInAnalyticsSdks::newDesignEvent(std::string_view event, double value, const Place& place) {
    note("GameAnalytics.design", {event, value, textOrNull(place.area)});
}

void StandInAnalyticsSdks::newBusinessEvent(std::string_view event, int amount, std::string_view currency,
                                            const Place& place) {
    note("GameAnalytics.business", {event, amount, currency, textOrNull(place.area)});
}

void StandInAnalyticsSdks::newErrorEvent(std::string_view message, std::string_view severity, const Place& place) {
    note("GameAnalytics.error", {message, severity, textOrNull(place.area)});
}

void StandInAnalyticsSdks::newResourceEvent(std::string_view flowType, std::string_view currency, const Value& itemType,
                                            const Value& itemId, double amount, const Area& area) {
    note("GameAnalytics.resource", {flowType, currency, Value(itemType), Value(itemId), amount, textOrNull(area)});
}

void StandInAnalyticsSdks::newProgressionEvent(std::string_view status, const Value& progression, double value,
                                               int attemptNum) {
    note("GameAnalytics.progression", {status, Value(progression), value, attemptNum});
}

void StandInAnalyticsSdks::initGameServices(std::string_view appId, std::string_view /*secret*/) {
    note("ZARA.init", {appId});
}

void StandInAnalyticsSdks::onAppStart() {
    note("ZARA.start");
}

void StandInAnalyticsSdks::onAppStop() {
    note("ZARA.stop");
}

void StandInAnalyticsSdks::registerUser(std::string_view id) {
    note("ZARA.register", {id});
    // Reached only if note() has not thrown, so a registration that the script lets fail leaves no
    // user behind.
    _registeredUsers.emplace_back(id);
}

void StandInAnalyticsSdks::authorizeUser(std::string_view id) {
    note("ZARA.authorize", {id});
}

void StandInAnalyticsSdks::logoutUser() {
    note("ZARA.logout");
}

void StandInAnalyticsSdks::sendPayment(std::string_view json, std::string_view signature) {
    // Only the lengths are noted, because the texts are parts of a receipt: 120 and 64 bytes are
    // recorded as the numbers 120 and 64.
    note("ZARA.payment", {json.size(), signature.size()});
}

}  // namespace game::player
