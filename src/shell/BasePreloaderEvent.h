#pragma once

namespace game::shell {

/// The events that AppStage dispatches.
struct BasePreloaderEvent {
    BasePreloaderEvent() = delete;

    static constexpr const char* ON_PAUSE = "OnApplicationPause";
    /// The player turns to another window, while the game goes on; and comes back without a pause in between.
    static constexpr const char* ON_FOCUS_LOST = "OnApplicationFocusLost";
    static constexpr const char* ON_FOCUS_GAINED = "OnApplicationFocusGained";
    static constexpr const char* ON_EXIT = "OnApplicationExit";
    static constexpr const char* ON_RETURN_TO_GAME = "OnReturnToGame";
    static constexpr const char* ON_RELOAD_BY_TIMEOUT = "OnReloadByTimeout";  ///< after a long pause; a restart follows
    static constexpr const char* ON_RESTART = "OnRestart";  ///< the game is about to start anew, for any reason
};

}  // namespace game::shell
