#pragma once

namespace game::player {

/// Gives lives back as server time passes, one every `restoreDelaySec`, and ends unlimited lives that have run out,
/// until the clock turns out to have been ahead. Each change is made both in the user and in the offline record.
struct LivesRestorer {
    LivesRestorer() = delete;

    /// One step; the Ticker calls it once a second, and the lives panel whenever it refreshes. While there is something
    /// to wait for, it raises "userLifeTimeChanged" with the seconds that are left.
    static void onTimerTick(float ignored = 0);
};

}  // namespace game::player
