#include "platform/engine/FramePacer.h"

#include <algorithm>
#include <utility>

namespace game::engine {

namespace {

using Seconds = std::chrono::duration<double>;

/// Screens of 60 Hz show up to 60.4 frames a second. One that gets fewer shows a frame twice now and then, which
/// judders.
constexpr double LEAD = 1.008;

}  // namespace

FramePacer::Time FramePacer::nextFrame(double framesPerSecond) {
    const Seconds interval(1 / (_waitsForScreen ? framesPerSecond * LEAD : framesPerSecond));
    _due = std::max(_due + std::chrono::duration_cast<Time::duration>(interval), _last);
    return _due;
}

double FramePacer::begin(Time now) {
    return Seconds(now - std::exchange(_last, now)).count();
}

}  // namespace game::engine
