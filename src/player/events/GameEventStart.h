#pragma once

#include <string>

#include "platform/base/Value.h"

namespace game::player {

/// One run of a live event, as "event.start" asks for it. Times are in seconds, dates on the server's clock.
struct GameEventStart {
    std::string name;
    int duration = 0;
    bool keepCounters = false;  ///< the counters of the last run stay
    int64_t endTime = 0;        ///< 0 means no end
    int64_t startTime = 0;      ///< 0 means at once
    Value counters = {};        ///< the values to start from, or null
};

}  // namespace game::player
