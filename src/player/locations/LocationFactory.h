#pragma once

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "assets/LocationPartData.h"
#include "match3/levels/LocationManager.h"
#include "platform/base/Hold.h"

namespace game::player {

/// The files of one map view.
struct LocationConfiguration {
    /// The archive of the view's art.
    std::string sceneryPath;
    /// The pictures and the levels that go with it.
    std::vector<std::string> locationResources = {};
};

/// Knows everything about a location that is a file name or a translation key, and keeps a location's art loaded while
/// the map shows it.
class LocationFactory : public Object {
public:
    /// The locations that one map view shows: one, or none where it doesn't exist. Operations need one that isn't
    /// empty.
    using Group = std::vector<match3::LocationManager::Location>;

    static LocationFactory& getInstance();

    static Group getLocationGroupForLocationId(int locationId);
    static int getFirstOfGroup(int locationId) { return locationId; }

    /// Worked out once for each art, and valid as long as the factory.
    const LocationConfiguration& getLocationsConfig(const Group& group);
    /// The art archive to load before the group can be shown; nothing when it is loaded already.
    std::optional<assets::LocationPartData> getLocationZipInfo(const Group& group);

    /// The group's art is destroyed when the last hold on it ends. All bonus locations share one art.
    Hold lockLocationAssets(const Group& group);
    static std::string getLocationLockKey(const Group& group);

    // Texts.

    static std::string getLocationId(std::string_view id) { return "location" + std::string(id); }
    static std::string getLocationTitle(const match3::LocationData& location);
    /// The translation key of the title, for a post on a social network.
    static std::string getLocationTitlePosting(const match3::LocationData& location);
    static std::string getLocationCompleteTitle(int locationId);

    // Pictures.

    static std::string getLocationIconPath(const match3::LocationData& location);
    static std::string getLocationCompletePath(const match3::LocationData& location);
    static std::string getLocationPostImagePath(const match3::LocationData& location);
    static std::string getLocationStoryAvatarPath(std::string_view avatarId);

private:
    void unlockLocationAssets(const std::string& lockKey, const std::string& sceneryPath);

    /// The files of each map view, by the asset id of the group's first location.
    std::map<std::string, LocationConfiguration> _configuration;
    /// The number of holds, by lock key.
    std::map<std::string, int> _lockData;
};

}  // namespace game::player
