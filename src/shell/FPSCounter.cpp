/*
 * Runs on the current scenery's juggler and adds each frame to one of two counts, chosen by
 * _autoPlay; their nonzero starting seconds keep the averages defined.
 */
#include "shell/FPSCounter.h"

#include "display/tree/Scenery.h"
#include "platform/base/Numbers.h"

namespace game::shell {

void FPSCounter::start() {
    display::Scenery::current->juggler.add(this);
}

void FPSCounter::reset() {
    _played = _autoPlayed = {};
    _autoPlay = false;
}

void FPSCounter::advanceTime(float delta) {
    _fps = delta > 0 ? toInt(1 / delta) : 0;
    Count& count = _autoPlay ? _autoPlayed : _played;
    ++count.frames;
    count.seconds += delta;
}

}  // namespace game::shell
