/*
 * Builds the area strings from level and location numbers, padded to three digits. The variants
 * without a number look it up in the player's progress or in the selected level and then go
 * through the same two formatters, so the spelling of an area is decided in one place.
 */
#include "player/analytics/M3Analytics.h"

#include <fmt/format.h>

#include "platform/base/Numbers.h"
#include "platform/util/IntToString.h"
#include "player/M3Repository.h"
#include "player/user/M3User.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

std::string M3Analytics::areaLevel(int level) {
    return fmt::format("Group{}:Level_{}", shell::ApplicationConfig::getInstance().testAB(),
                       IntToString::intToString(level, 3));
}

std::string M3Analytics::areaLocation(int locationId) {
    return "Location_" + IntToString::intToString(locationId, 3);
}

std::string M3Analytics::areaLastLv() {
    return areaLevel(M3User::instance().findLastLevel());
}

std::string M3Analytics::areaLastLocation() {
    return areaLocation(M3User::instance().findLastOpenedLocation());
}

Area M3Analytics::areaSelectedLv() {
    constexpr size_t prefixLength = 3;  // "lvl"
    const std::string_view id = M3Repository::getInstance().selectedLevel;
    if (id.empty()) {
        return {};
    }
    // An id such as "lvl12" becomes 12 and then "Level_012". substr() throws when it starts past
    // the end, so the start is capped at the length, and a shorter id leaves parseInt() an empty
    // text.
    return areaLevel(parseInt(id.substr(std::min(prefixLength, id.size()))));
}

}  // namespace game::player
