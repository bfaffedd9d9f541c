#pragma once

namespace game::services {

/// How often the game has been started on this machine.
struct SessionsCounter {
    SessionsCounter() = delete;

    /// Counts this run once; a restart within the run doesn't count.
    static void appStarted();

    inline static int value = 0;  ///< 0 until this run is counted
};

}  // namespace game::services
