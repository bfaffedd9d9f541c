#pragma once

#include <string>
#include <string_view>

#include "platform/base/Delegate.h"
#include "platform/base/Log.h"

namespace game::services {

/// The game as the machine sees it. Other facts about the machine are in engine::Device.
class NativeAppHelper {
public:
    NativeAppHelper() = delete;

    /// Before the next frame, all that this run has made ends, and the scene is loaded again.
    static void restartGame();

    /// From now on the log file has all that the engine says, and the handler hears of exceptions that nobody caught,
    /// where they came from included. To be called by the main thread. Each call replaces the handler.
    using ErrorHandler = Delegate<void(const std::string& error, const std::string& place)>;
    static Hold configureUncaughtErrors(ErrorHandler handler);

    /// Errors of outside components, which are only logged.
    static bool isSkipError(std::string_view error);

    /// Writes into the log what machine this is.
    static void addDeviceInfo();

    /// Always empty: a push token comes from the push service, later, and is sent with a command of its own.
    static std::string getPushToken() { return {}; }

    /// Lets an administrator open the developers' console by its gesture.
    static void configureConsole(bool isAdmin);
    /// Only warns: the graphics context can't be made anew.
    static void resetContext();

    /// The game's own language for that of the machine; English where it has none.
    static std::string getDeviceLang();

    /// Calls back in a later frame, when all is gone that nobody holds any more.
    static void unloadResources(const Delegate<void()>& unloadedCallback);
};

}  // namespace game::services
