/*
 * Owns the trackers and spreads a report over those that want it. The context builds them in
 * construct(), init() then hands out the start parameters, and updateUserIdFrovServerVars()
 * repeats part of that after a login. The static reports look the object up in the context and
 * return quietly when it isn't there, so game code can call them at any time. User properties pass
 * through a cache that drops repeats.
 */
#include "player/analytics/Trackers.h"

#include "platform/context/AppContext.h"
#include "player/analytics/trackers/AmplitudeTracker.h"
#include "player/analytics/trackers/AppsFlyerTracker.h"
#include "player/analytics/trackers/FirebaseTracker.h"
#include "player/analytics/trackers/GameAnalyticsTracker.h"
#include "player/analytics/trackers/KelvoraTracker.h"
#include "player/analytics/trackers/ZARAExtension.h"
#include "player/billing/BillingItem.h"
#include "shell/config/PlatformInfo.h"

namespace game::player {

using context::AppContext;

namespace {

/// The game-services SDK knows the player by the same id as Amplitude.
void updateGameServicesUser(const Value& startParameters) {
    // Parameters without an id leave the one set earlier in place, so a login that doesn't bring
    // it can't clear it.
    if (const Value& id = startParameters["amplitudeUserId"]; !id.isNull()) {
        ZARAExtension::getInstance().setUserId(id.toText());
    }
}

}  // namespace

Trackers& Trackers::getInstance() {
    return AppContext::get<Trackers>();
}

void Trackers::construct() {
    _gameAnalytics = make<GameAnalyticsTracker>(AppContext::get<IGameAnalyticsClient>());
    _firebase = make<FirebaseTracker>(AppContext::get<IFirebaseSdk>());
    // Takes a reference to the Firebase tracker, which must therefore be made first and live as
    // long as this one.
    _amplitude = make<AmplitudeTracker>(AppContext::get<IAmplitudeSdk>(), *_firebase);
    _appsFlyer = make<AppsFlyerTracker>(AppContext::get<IAppsFlyerSdk>());
    _kelvora = make<KelvoraTracker>();
}

void Trackers::dispose() {
    _amplitude->dispose();
    _kelvora->dispose();
}

void Trackers::init(const Value& startParameters) {
    _amplitude->init(startParameters);
    _appsFlyer->init(startParameters);
    // Takes no start parameters, unlike its neighbours.
    _gameAnalytics->configure();
    updateGameServicesUser(startParameters);
    _kelvora->updateUserIdFrovServerVars(startParameters);
}

// Repeats just the steps of init() that deal with the player's id. AppsFlyer and GameAnalytics are
// not set up a second time.
void Trackers::updateUserIdFrovServerVars(const Value& startParameters) {
    _amplitude->updateUserIdFrovServerVars(startParameters);
    updateGameServicesUser(startParameters);
    _kelvora->updateUserIdFrovServerVars(startParameters);
}

void Trackers::trackAmplitude(std::string_view event, Value params) {
    if (const Trackers* trackers = AppContext::find<Trackers>()) {
        // Firebase isn't called here, because its copy of the event comes from the Amplitude
        // tracker, which was given the Firebase one in construct().
        trackers->_amplitude->trackAmplitude(event, params);
        trackers->_kelvora->trackEvent(event, params);
    }
}

void Trackers::setUserProperty(std::string_view key, const Value& value, bool once) {
    Trackers* const trackers = AppContext::find<Trackers>();
    // has() tells a key that was never set from one whose stored value is null. The comparison is
    // with the latest value alone: 5, 5, 6, 5 is passed on three times, with the second 5 dropped.
    if (!trackers || (trackers->_userPropertiesCache.has(key) && trackers->_userPropertiesCache[key] == value)) {
        return;
    }
    trackers->_userPropertiesCache.set(key, value);
    // `once` concerns Amplitude alone, so the other two trackers receive the new value whatever
    // the flag says.
    trackers->_amplitude->setUserProperty(key, value, once);
    trackers->_firebase->setUserProperty(key, value);
    trackers->_kelvora->setUserProperty(key, value);
}

void Trackers::trackPurchase(const BillingItem& item) {
    const Trackers* trackers = AppContext::find<Trackers>();
    if (!trackers) {
        return;
    }
    trackers->_appsFlyer->trackPurchase(item.nameItem(), item.priceFb());
    // The other stores report their purchases to Firebase themselves.
    if (shell::PlatformInfo::getSocialPlatform() == "AM") {
        // The cast comes before the division, so the hundredths survive: 299 becomes 2.99.
        // AppsFlyer above gets the undivided number.
        trackers->_firebase->trackPurchase(static_cast<float>(item.priceFb()) / 100);
    }
}

}  // namespace game::player
