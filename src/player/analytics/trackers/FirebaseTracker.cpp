/*
 * Forwards events, user properties and purchases to the Firebase SDK, logging its exceptions
 * instead of passing them on. sendEvent() is the filtered way in: it looks for an earlier sending
 * in the cookie and in the set of this run, hands the event to trackEvent() and then marks it.
 * trackEvent() itself neither checks nor marks, so a direct call repeats even a once-only event.
 */
#include "player/analytics/trackers/FirebaseTracker.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/base/Log.h"
#include "platform/base/Utf8.h"
#include "player/analytics/trackers/FirebaseEvents.h"
#include "player/analytics/trackers/trackerRules.h"

namespace game::player {

namespace {

constexpr size_t MAX_PARAMS = 25;
constexpr size_t MAX_PARAM_LENGTH = 100;
constexpr const char* FIREBASE_FAILURE = "Firebase error: ";

/// Events that are sent only once per installation, whichever player causes them.
constexpr std::string_view ONCE_EVENTS[] = {FirebaseEvents::TUTORIAL_BEGIN, FirebaseEvents::TUTORIAL_COMPLETE,
                                            FirebaseEvents::TUTORIAL_SKIP, FirebaseEvents::FIRST_LOSE,
                                            FirebaseEvents::FIRST_DIE};
constexpr std::string_view ONCE_PER_SESSION_EVENTS[] = {FirebaseEvents::PROMO_CLICK, FirebaseEvents::SHOP_CLICK,
                                                        FirebaseEvents::GAMECHANGE_CLICK};

// "first_lose" gives the key "firebasefirst_lose". The keys are stored on the device, so another
// form would forget what was already sent.
std::string sentFlagName(std::string_view event) {
    return "firebase" + std::string(event);
}

}  // namespace

void FirebaseTracker::sendEvent(std::string_view event, const Value& params) {
    if (!_cookie.has(sentFlagName(event)) && !_sessionEvents.contains(event)) {
        trackEvent(event, params);
        // Reached even when the SDK threw, as trackEvent() catches that; a once-only event is
        // therefore tried once, not until it succeeds.
        markAsSended(event);
    }
}

void FirebaseTracker::markAsSended(std::string_view event) {
    if (std::ranges::count(ONCE_EVENTS, event) > 0) {
        _cookie.setBool(sentFlagName(event), true);
        services::Cookie::flush();
    } else if (std::ranges::count(ONCE_PER_SESSION_EVENTS, event) > 0) {
        _sessionEvents.emplace(event);
    }
}

void FirebaseTracker::trackEvent(std::string_view event, const Value& params) {
    std::string name(event);
    std::ranges::replace(name, ' ', '_');
    std::string line = params.isNull() ? name : name + " params: ";
    Value taken = Value::map();
    for (const auto& [key, value] : params.entries()) {
        // Only accepted parameters count. Of 30 with 5 overlong ones, the other 25 all go.
        if (taken.size() == MAX_PARAMS) {
            break;
        }
        // The length is taken after decoding, in characters rather than bytes: 100 Cyrillic
        // letters fill 200 bytes and still pass. A longer text is left out whole, not cut.
        if (const std::string text = value.toText(); utf8::decode(text).size() <= MAX_PARAM_LENGTH) {
            line += fmt::format("{}: {}, ", key, text);
            taken.set(key, text);
        }
    }
    Cc::infoch("FIREBASE_EVENT", line);
    callSdk(FIREBASE_FAILURE, [&] { _sdk.logFirebaseEvent(name, taken); });
}

void FirebaseTracker::setUserProperty(std::string_view key, const Value& value) {
    callSdk(FIREBASE_FAILURE, [&] { _sdk.setFirebaseProperty(key, value.toText()); });
}

void FirebaseTracker::trackPurchase(float dollars) {
    log::message("trackPurchase firebase {}", dollars);
    callSdk(FIREBASE_FAILURE, [&] { _sdk.logPurchase("USD", dollars); });
}

}  // namespace game::player
