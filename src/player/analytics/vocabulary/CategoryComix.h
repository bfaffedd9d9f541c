#pragma once

#include <string_view>

#include "platform/base/Numbers.h"
#include "player/analytics/Trackers.h"

namespace game::player {

/// Reports how far the player gets with a comic.
class CategoryComix {
public:
    CategoryComix() = delete;

    static void trackComixInit(std::string_view id) { track(id, "init"); }
    static void trackComixLoaded(std::string_view id) { track(id, "loaded"); }
    static void trackComixFinish(std::string_view id) { track(id, "finish"); }
    /// The progress is the share of the animation that has been played, from 0 to 1.
    static void trackComixSkip(std::string_view id, double progress) {
        Trackers::trackAmplitude("Comix",
                                 Value::map({{"Name", id}, {"Stage", "skip"}, {"ViewPercent", toInt(progress * 100)}}));
    }

private:
    static void track(std::string_view id, const char* stage) {
        Trackers::trackAmplitude("Comix", Value::map({{"Name", id}, {"Stage", stage}}));
    }
};

}  // namespace game::player
