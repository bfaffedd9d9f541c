#pragma once

#include <string>
#include <string_view>

#include "platform/base/Delegate.h"
#include "platform/base/Log.h"

namespace game::services {

/// Application-level platform services: restart, error handling, device language. Other facts about the machine are in
/// engine::Device.
class NativeAppHelper {
public:
    NativeAppHelper() = delete;

    /// Before the next frame, tears down everything this run has created and loads the scene again.
    static void restartGame();

    /// From now on the engine's messages go to the log file, and uncaught exceptions go to the handler, with their
    /// origin. To be called by the main thread. Each call replaces the handler.
    using ErrorHandler = Delegate<void(const std::string& error, const std::string& place)>;
    static Hold configureUncaughtErrors(ErrorHandler handler);

    /// Whether the error comes from an outside component; such errors are only logged.
    static bool isSkipError(std::string_view error);
    static constexpr const char* SKIPPED_ERROR = "com.facebook.tarn.FB.getKeyHash";

    /// Logs a description of the device.
    static void addDeviceInfo();

    /// Always empty: a push token comes from the push service, later, and is sent with a command of its own.
    static std::string getPushToken() { return {}; }

    /// Lets an administrator open the developers' console by its gesture.
    static void configureConsole(bool isAdmin);
    /// Only warns: the graphics context can't be made anew.
    static void resetContext();

    /// The game language that matches the device's; English if there is none.
    static std::string getDeviceLang();

    /// Calls back in a later frame, when unreferenced resources have been freed.
    static void unloadResources(const Delegate<void()>& unloadedCallback);
};

}  // namespace game::services
