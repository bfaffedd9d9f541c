#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Delegate.h"

namespace game::player {

/// The port to ZARA, the publisher's game-services SDK: user accounts, payment reports and consent.
class IGameServicesSdk {
public:
    /// Told what the player has answered to the SDK's consent question.
    struct ConsentDelegate {
        Delegate<void(bool withAdvertising)> onUserHasAcceptedGDPR;
        Delegate<void()> onGDPRError;
    };

    virtual ~IGameServicesSdk() = default;

    virtual void setConsentDelegate(ConsentDelegate delegate) = 0;
    virtual void initGameServices(std::string_view appId, std::string_view secret) = 0;
    virtual void onAppStart() = 0;
    virtual void onAppStop() = 0;

    virtual std::vector<std::string> knownUserIds() const = 0;
    virtual void registerUser(std::string_view id) = 0;
    virtual void authorizeUser(std::string_view id) = 0;
    virtual void logoutUser() = 0;

    /// Both arguments are parts of a receipt: never log them.
    virtual void sendPayment(std::string_view json, std::string_view signature) = 0;
};

}  // namespace game::player
