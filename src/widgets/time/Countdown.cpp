/*
 * Rewrites a text field with the time left at each one-second tick, and at zero unsubscribes and
 * calls back.
 */
#include "widgets/time/Countdown.h"

#include <algorithm>
#include <limits>

#include "shell/Ticker.h"

namespace game::widgets {

Countdown::Countdown(display::TextField& text, double endMs, Delegate<void()> onEnd, Format format)
    : _text(refTo(&text)), _endMs(endMs), _onEnd(std::move(onEnd)), _format(std::move(format)) {}

void Countdown::construct() {
    show();
    shell::Ticker::getInstance().addListenerSec1({this, &Countdown::onTick});
}

int Countdown::secondsLeft() const {
    const double seconds = (_endMs - player::TimeUtil::instance().serverTimeMs()) / 1000;
    // Fractions are cut: 1900 ms give 1, and 900 ms already give 0. The cap must come before the
    // cast, which is undefined for a double beyond the range of int.
    return seconds > 0 ? static_cast<int>(std::min<double>(seconds, std::numeric_limits<int>::max())) : 0;
}

void Countdown::show() const {
    if (const Ref<display::TextField> text = _text.lock()) {
        text->setText(_format(secondsLeft()));
    }
}

void Countdown::onTick(float /*milliseconds*/) {
    show();
    if (secondsLeft() == 0) {
        shell::Ticker::getInstance().removeListener({this, &Countdown::onTick});
        // The callback leaves the member before it runs, so it can't run twice.
        std::exchange(_onEnd, nullptr)();
    }
}

}  // namespace game::widgets
