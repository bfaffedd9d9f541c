#pragma once

#include <functional>
#include <vector>

#include "match3/levels/LocationData.h"
#include "platform/base/ClassInfo.h"
#include "platform/base/OrderedMap.h"

namespace game::match3 {

/// After its last chapter the game goes on with earlier ones.
struct M3LevelCycleConfig {
    /// Reads the "levelCycle" section of the game's configuration; null changes nothing.
    void parse(const Value& settings);

    /// True only while there are chapters to repeat.
    bool enabled = false;
    /// The chapters from the first up to but not including the end are repeated.
    int cycleStartLocation = 10;
    int cycleEndLocation = 83;
    int lastRealLocation = 83;
};

/// The chapters of the map. Locations that it has returned stay valid when it reads another configuration.
class LocationManager : public Object {
public:
    using Location = Ref<const LocationData>;

    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    static LocationManager& getInstance();

    /// Replaces all locations. Throws std::invalid_argument for a malformed one, and then changes nothing.
    void parseLocations(const ValueList& list, const M3LevelCycleConfig& cycle = {});

    const OrderedMap<int, Location>& getAllLocationData() const { return _allLocationData; }
    /// The existing locations, without events, in order.
    const std::vector<Location>& sortLocation() const { return _sortLocation; }
    const std::vector<Location>& sortBonusLocation() const { return _sortBonusLocation; }

    /// Never null: an unknown id gives a location marked as not existing.
    Location getLocationById(int id) const;
    /// Unlike getLocationById(), it logs no error for an unknown id.
    bool isLocationExist(int id) const { return _allLocationData.find(id) && getLocationById(id)->exist; }
    bool isBonusLocation(int id) const { return getLocationById(id)->isBonus; }

    /// A level that is in no chapter gives the first chapter, or null with `allowNull`.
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
