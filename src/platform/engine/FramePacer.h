// When the frames of a run begin.
#pragma once

#include <chrono>

namespace game::engine {

/// Spaces the frames evenly. Has no clock of its own, so that tests can drive it.
class FramePacer {
public:
    using Time = std::chrono::steady_clock::time_point;

    /// `waitsForScreen`: showing a frame waits until the screen is ready for it. Then a screen with about the wanted
    /// frame rate sets the pace.
    FramePacer(Time start, bool waitsForScreen) : _last(start), _due(start), _waitsForScreen(waitsForScreen) {}

    /// When to begin the next frame; call it once for each. After a slow frame, one may follow at once.
    Time nextFrame(double framesPerSecond);
    /// The next frame begins now. Returns the seconds since the last one began.
    double begin(Time now);

private:
    Time _last;  // when the last frame began
    Time _due;
    bool _waitsForScreen;
};

}  // namespace game::engine
