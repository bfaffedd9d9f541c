#pragma once

#include <string_view>

#include "platform/base/Value.h"

namespace game::player {

/// The port to the AppsFlyer SDK, which attributes installs and purchases to campaigns.
class IAppsFlyerSdk {
public:
    virtual ~IAppsFlyerSdk() = default;

    virtual void initAppsFlyer(std::string_view developerKey, std::string_view appId) = 0;
    virtual void trackAppLaunch() = 0;
    /// The values are a map of texts.
    virtual void trackRichEvent(std::string_view name, const Value& values) = 0;
};

}  // namespace game::player
