/*
 * Turns a location into the paths and translation keys of its files and texts, and counts who is
 * using its art. A view's files are worked out on first request and kept by asset id. The scenery
 * path from there also names the loaded library, which is how the factory can tell whether the art
 * is loaded and find it again to dispose of it when the last hold ends.
 */
#include "player/locations/LocationFactory.h"

#include <fmt/format.h>

#include "assets/libraries/AssetManager.h"
#include "match3/levels/LevelsManager.h"
#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"
#include "player/events/GameEventsManager.h"
#include "player/events/UserGameEvent.h"
#include "player/user/User.h"
#include "services/text/T.h"

namespace game::player {

using assets::AssetManager;
using match3::LocationData;

namespace {

/// The ending of the names of the location's pictures. All bonus locations share their pictures.
std::string pictureIdOf(const LocationData& location) {
    return location.isBonus ? "bonus" : location.assetId;
}

std::string eventArtOf(const LocationData& location) {
    const auto event = User::instance().events().getLocationEventByLocationId(location.location, false);
    return event ? event->eventConfig().getParam("locationZip", "") : "";
}

std::string sceneryPathOf(const LocationData& location) {
    // The event check comes first, so an event location never takes the bonus archive, even if it
    // is marked as both.
    if (location.isEvent) {
        if (const std::string art = eventArtOf(location); !art.empty()) {
            return "sceneryLocations/" + art;
        }
        // An event without art of its own is logged and then falls through to the ordinary path.
        // Asset id 12 gives sceneryLocations/location12/location12.zip.
        Cc::error(fmt::format("ERROR : getLocationsConfig, check event params or something {}", location.location));
    } else if (location.isBonus) {
        return "sceneryLocations/locationBonus/locationBonus.zip";
    }
    return fmt::format("sceneryLocations/location{0}/location{0}.zip", location.assetId);
}

}  // namespace

LocationFactory& LocationFactory::getInstance() {
    return context::AppContext::get<LocationFactory>();
}

LocationFactory::Group LocationFactory::getLocationGroupForLocationId(int locationId) {
    const match3::LocationManager& locations = match3::LocationManager::getInstance();
    // Checks that the location exists before asking for it, so an unknown id yields an empty
    // group.
    return locations.isLocationExist(locationId) ? Group{locations.getLocationById(locationId)} : Group{};
}

const LocationConfiguration& LocationFactory::getLocationsConfig(const Group& group) {
    // at() throws on an empty group, so callers have to check for one first.
    const LocationData& first = *group.at(0);
    if (const auto known = _configuration.find(first.assetId); known != _configuration.end()) {
        return known->second;
    }
    LocationConfiguration configuration{sceneryPathOf(first)};
    for (const match3::LocationManager::Location& location : group) {
        // Every location adds three files: its icon, its picture for completion and its level
        // library.
        configuration.locationResources.insert(configuration.locationResources.end(),
                                               {getLocationIconPath(*location), getLocationCompletePath(*location),
                                                match3::LevelsManager::getLibForLocation(*location)});
    }
    // A std::map doesn't move its entries when others are added, so the returned reference stays
    // valid through later calls.
    return _configuration[first.assetId] = std::move(configuration);
}

std::optional<assets::LocationPartData> LocationFactory::getLocationZipInfo(const Group& group) {
    const std::string& path = getLocationsConfig(group).sceneryPath;
    // The library is looked up by its path, the same string that is given below as its id.
    if (AssetManager::getByName(path)) {
        return {};
    }
    return assets::LocationPartData{.id = path, .path = path, .type = "zip"};
}

std::string LocationFactory::getLocationLockKey(const Group& group) {
    // Bonus locations share one archive, so they must share one count too. With separate keys,
    // leaving one bonus location would destroy the art that another still shows.
    if (group.at(0)->isBonus) {
        return "bonus";
    }
    std::string key;
    for (const match3::LocationManager::Location& location : group) {
        key += location->assetId;
    }
    return key;
}

Hold LocationFactory::lockLocationAssets(const Group& group) {
    const std::string key = getLocationLockKey(group);
    // A key that is new to the map starts at 0, so the first hold makes it 1.
    ++_lockData[key];
    // Key and path are captured by value, because the group may be gone by the time the hold ends.
    return Hold(this, [this, key, path = getLocationsConfig(group).sceneryPath] { unlockLocationAssets(key, path); });
}

void LocationFactory::unlockLocationAssets(const std::string& lockKey, const std::string& sceneryPath) {
    // With two holds the first release goes from 2 to 1 and keeps the art; the second reaches 0
    // and goes on to dispose of it. The entry stays at 0 for the next lock.
    if (--_lockData[lockKey] > 0) {
        return;
    }
    // The art may never have been loaded while it was held, and then there is nothing to dispose
    // of.
    if (const Ref<assets::AssetsLibrary> library = AssetManager::getByName(sceneryPath)) {
        library->dispose();
    }
}

std::string LocationFactory::getLocationTitle(const LocationData& location) {
    return services::T::domainText("title", getLocationId(location.assetId));
}

std::string LocationFactory::getLocationTitlePosting(const LocationData& location) {
    // Only builds the key, such as title_location12, and leaves the translation to the receiver.
    return "title_" + getLocationId(location.assetId);
}

std::string LocationFactory::getLocationCompleteTitle(int locationId) {
    // Uses the numeric location id, whereas the title goes by the asset id.
    return services::T::domainText("complete", getLocationId(std::to_string(locationId)));
}

std::string LocationFactory::getLocationIconPath(const LocationData& location) {
    // All bonus locations get location_icon_bonus.jpg; asset id 12 gives location_icon_12.jpg.
    return fmt::format("locations/locationPosters/location_icon_{}.jpg", pictureIdOf(location));
}

std::string LocationFactory::getLocationCompletePath(const LocationData& location) {
    return fmt::format("locations/locationComplete/location_complete_{}.jpg", pictureIdOf(location));
}

std::string LocationFactory::getLocationPostImagePath(const LocationData& location) {
    // Goes by the asset id itself, without the shared bonus name that the icon uses.
    return fmt::format("misc/posts/locations/location_{}.jpg", location.assetId);
}

std::string LocationFactory::getLocationStoryAvatarPath(std::string_view avatarId) {
    return fmt::format("locations/avatar/round_avatar_{}.png", avatarId);
}

}  // namespace game::player
