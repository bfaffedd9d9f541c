/*
 * Fills a chest marker with the countdown to the event's end and the animation of its stage.
 */
#include "screens/map/location/EventRoadPoint.h"

#include "player/user/M3User.h"
#include "screens/map/location/commonClips.h"
#include "shell/config/ApplicationConfig.h"

namespace game::screens {

const ClassInfo& EventRoadPoint::info() {
    static const ClassInfo info = ClassInfo::of<EventRoadPoint, LocationRoadPoint>("screens.EventRoadPoint");
    return info;
}

void EventRoadPoint::dispose() {
    // The countdown writes into a text of this marker, so it is let go before the base class takes
    // the marker apart.
    _countdown = nullptr;
    LocationRoadPoint::dispose();
}

void EventRoadPoint::setTime() {
    const double expires = player::M3User::instance().chests().expires();
    if (expires <= 0) {  // an event without an end
        return;
    }
    const auto format = [](int seconds) {
        return player::TimeUtil::formatDynamicDate(seconds, shell::ApplicationConfig::getInstance().serverLang(), true);
    };
    const auto timer = addTextToSlot(*this, "timerText", {-29, -16, 58, 32}, 20, 0xBA110D);
    _countdown = make<widgets::Countdown>(*timer, expires, nullptr, format);
}

void EventRoadPoint::setStage(int stage) {
    const std::string name = "EventChestStage_" + std::to_string(stage);
    // Stage 3 asks for "EventChestStage_3". The name is checked first because the armature may
    // lack an animation for that stage.
    gotoAndPlay(hasAnimation(name) ? name : "");
}

}  // namespace game::screens
