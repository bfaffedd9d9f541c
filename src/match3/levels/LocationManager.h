#pragma once

#include <functional>
#include <vector>

#include "match3/levels/LocationData.h"
#include "platform/base/ClassInfo.h"
#include "platform/base/OrderedMap.h"

namespace game::match3 {

/// After its last chapter the game goes on with earlier ones.
struct M3LevelCycleConfig {
    /// What the game's configuration says under "levelCycle"; null leaves all as it is.
    void parse(const Value& settings);

    /// Only while there is something to repeat.
    bool enabled = false;
    /// The chapters from the first up to but not including the end are repeated.
    int cycleStartLocation = 10;
    int cycleEndLocation = 83;
    int lastRealLocation = 83;
};

/// The chapters of the map. What it gives out stays valid when it reads another configuration.
class LocationManager : public Object {
public:
    using Location = Ref<const LocationData>;

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    static LocationManager& getInstance();

    /// Replaces all locations. Throws std::invalid_argument for a malformed one, and then changes nothing.
    void parseLocations(const ValueList& list, const M3LevelCycleConfig& cycle = {});

    const OrderedMap<int, Location>& getAllLocationData() const { return _allLocationData; }
    /// Those that exist, without events, in order.
    const std::vector<Location>& sortLocation() const { return _sortLocation; }
    const std::vector<Location>& sortBonusLocation() const { return _sortBonusLocation; }

    /// Never null: one that doesn't exist for an unknown number.
    Location getLocationById(int id) const;
    bool isLocationExist(int id) const { return getLocationById(id)->exist; }
    bool isBonusLocation(int id) const { return getLocationById(id)->isBonus; }

    /// For a level that is in none, the first chapter, or null when that is allowed.
    Location getLocationFromLevel(int level, bool allowNull = false) const;
    /// Null when there are none.
    Location getLastExistingLocation() const { return _sortLocation.empty() ? nullptr : _sortLocation.back(); }
    static int getCurrentStarsByLocation(const LocationData& location, const std::function<int(int level)>& starsOf);

private:
    void add(LocationData location);
    void fillWithCycledLocations(const M3LevelCycleConfig& cycle);

    OrderedMap<int, Location> _allLocationData;
    std::vector<Location> _sortLocation;
    std::vector<Location> _sortBonusLocation;
    std::vector<Location> _byFirstLevel;
};

}  // namespace game::match3
