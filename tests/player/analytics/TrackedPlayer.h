#pragma once

#include "tests/player/HeadlessPlayer.h"
#include "tests/player/ShopServer.h"
#include "tests/player/analytics/SdkCalls.h"

namespace game::test {

/// A headless player who is online, and whose GameAnalytics is switched on.
struct TrackedPlayer {
    explicit TrackedPlayer(HeadlessPlayer::Options options = {});

    /// Connects, and gives the trackers the start parameters as a login does.
    void logIn();
    /// Ends the game and logs in again, so many seconds later.
    void restart(double secondsAway = 0);
    /// Dispatches one of BasePreloaderEvent.
    static void tellApplication(const char* event);

    ShopServer server;
    HeadlessPlayer game;
    SdkCalls calls;
};

}  // namespace game::test
