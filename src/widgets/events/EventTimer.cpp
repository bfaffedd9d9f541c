/*
 * Formats the remaining seconds in the server language; at zero or below it hides the element and
 * leaves its text alone.
 */
#include "widgets/events/EventTimer.h"

#include "player/time/TimeUtil.h"
#include "shell/config/ApplicationConfig.h"

namespace game::widgets {

void EventTimer::setTimeSeconds(int seconds) {
    setVisible(seconds > 0);
    if (seconds > 0) {
        const std::string language = shell::ApplicationConfig::getInstance().serverLang();
        setTfText("tfTimer", player::TimeUtil::formatDynamicDate(seconds, language, true));
    }
}

}  // namespace game::widgets
