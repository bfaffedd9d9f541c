#pragma once

#include <string>
#include <string_view>

#include "platform/context/AppContext.h"

namespace game::shell {

/// The application type and the platform, in the codes that the server and the analytics use. The rest about the
/// machine is in engine::Device.
class PlatformInfo : public Object {
public:
    static PlatformInfo& getInstance() { return context::AppContext::getOrAdd<PlatformInfo>(); }

    static constexpr std::string_view MOBILE = "mobile";
    static constexpr std::string_view CANVAS = "canvas";
    static constexpr std::string_view MOBILE_CANVAS = "mobileCanvas";

    static constexpr std::string_view EDITOR = "EDITOR";  ///< the social platform of the level editor

    /// The servers have no code for a desktop.
    static constexpr std::string_view RUNTIME_PLATFORM = "ANDROID";

    std::string game = "UNKNOWN";

    /// "GP", "APPSTORE", "FB" or "EDITOR"; empty before the start.
    static const std::string& getSocialPlatform() { return getInstance()._socialPlatform; }
    static void setSocialPlatform(std::string_view code) { getInstance()._socialPlatform = code; }

    /// One of the three above.
    static const std::string& getAppType() { return getInstance()._appType; }
    /// Stores an unknown type too, but throws std::invalid_argument for it.
    static void setGameRunType(std::string_view type);

private:
    std::string _socialPlatform;
    std::string _appType;
};

}  // namespace game::shell
