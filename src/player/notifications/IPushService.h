#pragma once

#include <string>

#include "platform/base/Delegate.h"

namespace game::player {

/// The port to a store's push service. Services come in two kinds: one announces the token, the other has to be asked
/// for it until it has one. Every operation may throw. Tokens are credentials and never go into a log.
class IPushService {
public:
    using Listener = Delegate<void(const std::string& text)>;

    virtual ~IPushService() = default;

    /// `onToken` gets the device's token, `onMessage` the sender of each message. Replaces earlier listeners.
    virtual void subscribe(Listener onToken, Listener onMessage) = 0;
    virtual void unsubscribe() = 0;

    /// Starts the registration. Returns the registration id, or an empty text while it has yet to arrive.
    virtual std::string registerDevice() = 0;
    /// Empty until it has arrived.
    virtual std::string getRegistrationId() = 0;
};

}  // namespace game::player
