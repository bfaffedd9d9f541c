#pragma once

#include <string_view>

#include "platform/base/Value.h"

namespace game::player {

/// The port to the analytics of the Firebase SDK. Its remote configuration is IRemoteConfigService.
class IFirebaseSdk {
public:
    virtual ~IFirebaseSdk() = default;

    /// The parameters are a map of texts.
    virtual void logFirebaseEvent(std::string_view name, const Value& params) = 0;
    /// The SDK's standard e-commerce event.
    virtual void logPurchase(std::string_view currency, float value) = 0;
    virtual void setFirebaseProperty(std::string_view key, std::string_view value) = 0;
};

}  // namespace game::player
