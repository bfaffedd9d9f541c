/*
 * Keeps the chapters and finds them by id or by level number. parseLocations() fills
 * _allLocationData, appends the repeated chapters if the cycle is enabled, and then rebuilds three
 * sorted views that share the same objects. The lookup by level does a binary search in
 * _byFirstLevel, so that view has to be rebuilt whenever the locations change.
 */
#include "match3/levels/LocationManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/board/SettingsReader.h"
#include "platform/base/clampedSum.h"
#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

constexpr int LAST_LOCATION = 999;

}  // namespace

void M3LevelCycleConfig::parse(const Value& settings) {
    if (settings.isNull()) {
        return;
    }
    const SettingsReader reader(settings);
    enabled = false;  // stays false if a number below can't be read
    if (reader.flag("enabled")) {
        cycleStartLocation = reader.integer("cycleStartLocation");
        cycleEndLocation = reader.integer("cycleEndLocation");
        lastRealLocation = reader.integer("lastRealLocation");
        // The start must lie below the end, which also keeps the cycle length, a divisor later on,
        // above zero.
        enabled = cycleStartLocation > 0 && cycleStartLocation < cycleEndLocation && lastRealLocation > 0 &&
                  lastRealLocation <= LAST_LOCATION;
    }
}

const ClassInfo& LocationManager::info() {
    static const ClassInfo info = ClassInfo::of<LocationManager, Object>("match3.levels.LocationManager");
    return info;
}

LocationManager& LocationManager::getInstance() {
    return context::AppContext::get<LocationManager>();
}

void LocationManager::parseLocations(const ValueList& list, const M3LevelCycleConfig& cycle) {
    // Converts the whole list before anything is cleared, so an exception from a malformed item
    // leaves the old locations in place.
    const std::vector<LocationData> parsed(list.begin(), list.end());
    _allLocationData.clear();
    for (const LocationData& location : parsed) {
        add(location);
    }
    if (cycle.enabled) {
        fillWithCycledLocations(cycle);
    }

    _sortLocation.clear();
    _sortBonusLocation.clear();
    _byFirstLevel.clear();
    for (const auto& [id, location] : _allLocationData) {
        // Events and chapters that don't exist yet are included here, so their levels can be found
        // too.
        _byFirstLevel.push_back(location);
        if (location->exist && !location->isEvent) {
            (location->isBonus ? _sortBonusLocation : _sortLocation).push_back(location);
        }
    }
    std::ranges::sort(_sortLocation, {}, &LocationData::location);
    std::ranges::sort(_sortBonusLocation, {}, &LocationData::location);
    // Among chapters with the same first level, the lookup takes the last one, so their order has
    // to be stable.
    std::ranges::stable_sort(_byFirstLevel, {}, &LocationData::levelBegin);
}

void LocationManager::add(LocationData location) {
    const int id = location.location;
    _allLocationData.set(id, std::make_shared<const LocationData>(std::move(location)));
}

/// Adds the locations that repeat earlier ones behind the last real location. Each counts as 15 levels.
void LocationManager::fillWithCycledLocations(const M3LevelCycleConfig& cycle) {
    const int lastRealLevel = getLocationById(cycle.lastRealLocation)->levelEnd();
    const int length = cycle.cycleEndLocation - cycle.cycleStartLocation;
    for (int id = cycle.lastRealLocation + 1; id <= LAST_LOCATION; ++id) {
        const int repeats = id - cycle.lastRealLocation;
        // With a cycle from 10 to 83 the length is 73: after last real chapter 83, chapter 84
        // repeats 10, 156 repeats 82, and 157 starts again at 10.
        const Location source = getLocationById(cycle.cycleStartLocation + (repeats - 1) % length);
        // Makes the copy end at lastRealLevel + 15 * repeats. If the last real level is 1200, the
        // first copy of levels 136 to 150 gets shift 1065 and covers 1201 to 1215.
        LocationData repeated = source->repeatedAs(id, lastRealLevel + 15 * repeats - source->lastInArchive);
        if (repeated.numBonusLocation) {
            const Location bonus = getLocationById(repeated.numBonusLocation);
            repeated.numBonusLocation = id + LocationData::BONUS_OFFSET;
            // Gives each bonus chapter a block of 100 numbers: that of chapter 84 starts at
            // 108401. The block of chapter 999 ends at 200000, the last number that doesn't count
            // as an event.
            add(bonus->repeatedAs(id + LocationData::BONUS_OFFSET, 100'001 + 100 * id - bonus->firstInArchive));
        }
        add(std::move(repeated));
    }
}

LocationManager::Location LocationManager::getLocationById(int id) const {
    if (const Location* location = _allLocationData.find(id)) {
        return *location;
    }
    Cc::error(fmt::format("There is no hardcoded levels for location {}", id));
    // The placeholder isn't stored, so each further request for the id logs again.
    return std::make_shared<const LocationData>();
}

LocationManager::Location LocationManager::getLocationFromLevel(int level, bool allowNull) const {
    // Finds the first chapter that starts after the level, so the one before it is the only
    // candidate. With chapters starting at 1, 16 and 31, level 20 gives the one at 16; hasLevel()
    // then rules out a gap behind its end.
    const auto next = std::ranges::upper_bound(_byFirstLevel, level, {}, &LocationData::levelBegin);
    if (next != _byFirstLevel.begin() && (*std::prev(next))->hasLevel(level)) {
        return *std::prev(next);
    }
    return allowNull ? nullptr : getLocationById(1);
}

int LocationManager::getCurrentStarsByLocation(const LocationData& location,
                                               const std::function<int(int level)>& starsOf) {
    int stars = 0;
    // Runs over the shifted numbers, so a repeated chapter counts its own stars and not those of
    // its source.
    for (int level = location.levelBegin(); level <= location.levelEnd(); ++level) {
        stars = clampedSum(stars, starsOf(level));
    }
    return stars;
}

}  // namespace game::match3
