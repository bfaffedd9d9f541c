#include "match3/levels/LocationData.h"

#include <algorithm>

#include "match3/board/SettingsReader.h"

namespace game::match3 {

namespace {

/// There are no more; with it, sums stay whole numbers.
constexpr int LAST_LEVEL = 1'000'000;

}  // namespace

LocationData::LocationData(const Value& settings) {
    const SettingsReader reader(settings);
    const auto number = [&](const char* key) { return std::clamp(reader.integer(key), 0, LAST_LEVEL); };
    location = number("location");
    exist = reader.flag("exist");
    isBonus = reader.flag("isBonus");
    isEvent = reader.flag("isEvent");
    numBonusLocation = number("bonusLocation");
    assetId = std::to_string(location);
    firstInArchive = number("levelBegin");
    lastInArchive = number("levelEnd");
}

LocationData LocationData::repeatedAs(int newLocation, int newLevelShift) const {
    LocationData result = *this;
    result.location = newLocation;
    result.levelShift = newLevelShift;
    return result;
}

}  // namespace game::match3
