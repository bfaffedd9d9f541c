/*
 * Shows a counter as text and bar; the caller supplies the fraction separately, and at 0 the bar
 * is hidden.
 */
#include "widgets/events/EventProgress.h"

#include <fmt/format.h>

namespace game::widgets {

void EventProgress::show(int value, int target, double fraction) {
    setTfText("tfResourceCount", target < 1 ? std::to_string(value) : fmt::format("{} / {}", value, target));
    setProgress(fraction, false);
    _bar->setVisible(fraction > 0);
}

}  // namespace game::widgets
