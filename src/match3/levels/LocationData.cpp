/*
 * Reads a chapter from the configuration and makes the shifted copies that LocationManager uses to
 * continue the map. Level numbers are kept as in the archive, and levelShift, 0 for a chapter read
 * here, turns them into the player's.
 */
#include "match3/levels/LocationData.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/board/SettingsReader.h"

namespace game::match3 {

namespace {

/// The highest level number. The limit keeps sums of level numbers within an int.
constexpr int LAST_LEVEL = 1'000'000;

}  // namespace

LocationData::LocationData(const Value& settings) {
    const SettingsReader reader(settings);
    // Out-of-range numbers are pulled to the nearest limit: -5 becomes 0.
    const auto number = [&](const char* key) { return std::clamp(reader.integer(key), 0, LAST_LEVEL); };
    location = number("location");
    exist = reader.flag("exist");
    isBonus = reader.flag("isBonus");
    isEvent = reader.flag("isEvent");
    numBonusLocation = number("bonusLocation");
    assetId = std::to_string(location);
    firstInArchive = number("levelBegin");
    lastInArchive = number("levelEnd");
    name = fmt::format("{:02}", location);
    needStars = reader.integer("needStars");
    rewards = reader.text("rewards");
    mailBox = reader.text("mailBox");
    mapRewards = settings["mapRewards"];
    transition = Transition::getByName(reader.text("transition"));
    music = reader.text("music");
    postingMessage = reader.text("postingMessage");
    catShowed = reader.flag("catShowed");
}

// assetId and name stay those of the source, so the copy finds its archive. Levels 136 to 150 with
// a shift of 1000 become 1136 to 1150.
LocationData LocationData::repeatedAs(int newLocation, int newLevelShift) const {
    LocationData result = *this;
    result.location = newLocation;
    result.levelShift = newLevelShift;
    result.isCycled = true;
    result.mapRewards = {};
    return result;
}

}  // namespace game::match3
