/*
 * Times a step of the start against CategoryCommon::gameStartTime, which has to be set before the
 * first event; while it is still 0, the whole clock reading would be sent.
 */
#include "player/analytics/vocabulary/CategoryInitialization.h"

#include "player/analytics/Trackers.h"
#include "player/analytics/vocabulary/CategoryCommon.h"
#include "player/time/TimeUtil.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

void CategoryInitialization::sendEvent(std::string_view event) {
    if (shell::ApplicationConfig::getInstance().firstSession()) {
        const double seconds = TimeUtil::localTimeSeconds() - CategoryCommon::getInstance().gameStartTime;
        Trackers::trackAmplitude(event, Value::map({{"timeFromStartup", seconds}}));
    }
}

}  // namespace game::player
