#pragma once

#include "player/notifications/IPushService.h"

namespace game::player {

/// Obtains the device's push token in the way of the store that the game came from: on "GP" it waits for the service's
/// announcement, on "AM" it asks in each frame, and elsewhere there is none. A failure is logged and ends the attempt.
class PushRegistration : public Object {
public:
    using Callback = Delegate<void(const std::string& token)>;

    explicit PushRegistration(IPushService& service) : _service(service) {}

    /// Calls back at most once, possibly before it returns. Replaces a callback that is still waiting.
    void registerToken(Callback callback);
    /// Stops waiting.
    void removeCallback();

private:
    void onTokenReceived(const std::string& token);
    void onMessageReceived(const std::string& sender);
    void pollRegistrationId();
    void finishOrPoll(const std::string& registrationId);
    void finish(const std::string& token);
    /// Runs a call of the service; an exception from it is logged under the service's name and ends the attempt.
    void attempt(std::string_view serviceName, const std::function<void()>& call);

    IPushService& _service;
    Callback _callback;
};

}  // namespace game::player
