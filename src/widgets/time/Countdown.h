#pragma once

#include <functional>
#include <string>

#include "display/text/TextField.h"
#include "platform/base/Delegate.h"
#include "player/time/TimeUtil.h"

namespace game::widgets {

/// Writes the time that is left until a moment into a text field, at once and then every second, until the time is up
/// or its holder lets go of it.
///
///     _countdown = make<Countdown>(*_tfTime, action.expires(), Delegate<void()>(this, &SaleDialog::close));
class Countdown : public Object {
public:
    using Format = std::function<std::string(int secondsLeft)>;

    /// `endMs` is a server time. `onEnd` is called once, and never before the first tick.
    Countdown(display::TextField& text, double endMs, Delegate<void()> onEnd = {},
              Format format = &player::TimeUtil::formatDynamicDateNumbers);
    void construct() override;

    /// Never below 0.
    int secondsLeft() const;

private:
    void show() const;
    void onTick(float milliseconds);

    Weak<display::TextField> _text;
    double _endMs;
    Delegate<void()> _onEnd;
    Format _format;
};

}  // namespace game::widgets
