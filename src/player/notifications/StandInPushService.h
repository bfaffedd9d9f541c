#pragma once

#include <stdexcept>

#include "player/notifications/IPushService.h"

namespace game::player {

/// Stands in for a push service. Unless a test scripts one, no token ever arrives, as on a device without push.
class StandInPushService : public Object, public IPushService {
public:
    void subscribe(Listener onToken, Listener /*onMessage*/) override {
        throwIfBroken();
        _onToken = std::move(onToken);
    }
    void unsubscribe() override { _onToken = {}; }

    std::string registerDevice() override { return getRegistrationId(); }
    std::string getRegistrationId() override {
        throwIfBroken();
        return _token;
    }

    // The script.

    void deliverToken(const std::string& token) {
        _token = token;
        _onToken(token);
    }
    /// While this isn't empty, calls throw it.
    std::string failure;

private:
    void throwIfBroken() const {
        if (!failure.empty()) {
            throw std::runtime_error(failure);
        }
    }

    std::string _token;
    Listener _onToken;
};

}  // namespace game::player
