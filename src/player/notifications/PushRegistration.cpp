/*
 * Brings a push token from the service to one waiting callback. On "GP" the token arrives through
 * the subscription, on "AM" as the result of registerDevice() or of later polls, and both ways end
 * in finish(). On other platforms the callback is kept but nothing is started.
 */
#include "player/notifications/PushRegistration.h"

#include <fmt/format.h>

#include "platform/base/Log.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "shell/config/PlatformInfo.h"

namespace game::player {

void PushRegistration::registerToken(Callback callback) {
    // Ends the earlier subscription and polling first, so that an old attempt can't answer the new
    // callback.
    removeCallback();
    _callback = std::move(callback);
    const std::string& platform = shell::PlatformInfo::getSocialPlatform();
    if (platform == "GP") {
        attempt("Firebase", [this] {
            _service.subscribe({this, &PushRegistration::onTokenReceived},
                               {this, &PushRegistration::onMessageReceived});
        });
    } else if (platform == "AM") {
        attempt("ADM", [this] { finishOrPoll(_service.registerDevice()); });
    }
}

void PushRegistration::removeCallback() {
    _callback = {};
    _service.unsubscribe();
    tween::Delayed::killCallsTo(this, &PushRegistration::pollRegistrationId);
}

void PushRegistration::onTokenReceived(const std::string& token) {
    log::message("Received Registration Token: ({} characters)", token.size());
    finish(token);
}

void PushRegistration::onMessageReceived(const std::string& sender) {
    log::message("Received a new message from: {}", sender);
}

void PushRegistration::pollRegistrationId() {
    attempt("ADM", [this] { finishOrPoll(_service.getRegistrationId()); });
}

void PushRegistration::finishOrPoll(const std::string& registrationId) {
    if (registrationId.empty()) {
        // Asks again through a delayed call instead of a loop, so the game keeps running while the
        // id is on its way.
        tween::Delayed::call(0, this, &PushRegistration::pollRegistrationId);
    } else {
        finish(registrationId);
    }
}

void PushRegistration::finish(const std::string& token) {
    // Copied because removeCallback() clears the member. Clearing before the call also lets the
    // callback register anew without its registration being wiped afterwards.
    const Callback callback = _callback;
    removeCallback();
    callback(token);
}

void PushRegistration::attempt(std::string_view serviceName, const std::function<void()>& call) {
    try {
        call();
    } catch (const std::exception& error) {
        // An exception from the service skips finishOrPoll(), so no further poll is scheduled
        // either.
        _callback = {};
        Cc::logch("Notifications", fmt::format("{} initialize error: {}", serviceName, error.what()));
    }
}

}  // namespace game::player
