// The one source of time.
#pragma once

#include <cstdint>
#include <optional>

namespace game::engine {

/// Everything that waits or moves reads this clock, so a test that drives it plays a minute in milliseconds.
class Clock {
public:
    /// Called by the engine at the start of each frame.
    void advance(double seconds);

    double frameTime() const { return _frameTime; }    ///< how long the last frame took, in seconds
    double sinceStart() const { return _sinceStart; }  ///< seconds since the program started
    double sinceSceneLoad() const { return _sinceStart - _sceneLoad; }
    void markSceneLoad() { _sceneLoad = _sinceStart; }

    /// Milliseconds since 1970, UTC.
    int64_t utcMilliseconds() const;
    /// From here on UTC time starts at `now` and advances only with the frames.
    void setUtcMilliseconds(int64_t now);

private:
    double _frameTime = 0;
    double _sinceStart = 0;
    double _sceneLoad = 0;
    std::optional<int64_t> _drivenUtc;  // unset: the system clock is used
    double _drivenSince = 0;
};

}  // namespace game::engine
