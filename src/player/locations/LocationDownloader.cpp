/*
 * Looks ahead from the locations on the map, gathers the files that they and their neighbours
 * need, and queues the ones that the server lists and the device lacks. The queue belongs to a
 * loader of its own, which runs from construct() to dispose() and is emptied whenever it reports
 * completion.
 */
#include "player/locations/LocationDownloader.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

using shell::ApplicationConfig;

namespace {

constexpr const char* DOWNLOADER_CHANNEL = "LocationDownloader";
constexpr int LOCATIONS_AHEAD = 2;

}  // namespace

LocationDownloader& LocationDownloader::getInstance() {
    // Created on first use, so no install step has to add it.
    return context::AppContext::getOrAdd<LocationDownloader>();
}

void LocationDownloader::construct() {
    _loader = make<assets::CoreResourceLoader>("LocationLoader");
    // Started while still empty; files join the queue later through processResource().
    _loader->start();
    _loader->addEventListener(events::Event::COMPLETE, {this, &LocationDownloader::onAllCompelte});
}

void LocationDownloader::dispose() {
    _loader->destroy();
}

void LocationDownloader::checkSilentDownload(const LocationFactory::Group& group) {
    if (!ApplicationConfig::getInstance().isMobile()) {
        return;
    }
    // The pointers lead into the LocationFactory's map, whose entries stay in place when further
    // configurations are added during the search.
    std::vector<const LocationConfiguration*> wanted;
    // Notes a location's files once and returns its group, so that the caller can go on to the
    // bonus location. An id that doesn't exist gives an empty group, and nothing is noted.
    const auto want = [&](int locationId) {
        const LocationFactory::Group found = LocationFactory::getLocationGroupForLocationId(locationId);
        if (!found.empty()) {
            const LocationConfiguration* configuration = &LocationFactory::getInstance().getLocationsConfig(found);
            // Comparing pointers is enough, as the factory keeps one configuration for each asset
            // id.
            if (std::ranges::count(wanted, configuration) == 0) {
                wanted.push_back(configuration);
            }
        }
        return found;
    };
    for (const match3::LocationManager::Location& shown : group) {
        const int last = shown->isEvent ? 0 : LOCATIONS_AHEAD;  // no road leads on from an event
        // For location 7 this covers 7, 8 and 9; for an event just the location itself.
        for (int ahead = 0; ahead <= last; ++ahead) {
            for (const match3::LocationManager::Location& location : want(shown->location + ahead)) {
                // 0 stands for no bonus location. A bonus location's own neighbours aren't
                // followed.
                if (location->numBonusLocation != 0) {
                    want(location->numBonusLocation);
                }
            }
        }
    }
    for (const LocationConfiguration* configuration : wanted) {
        checkAndDownloadLocation(*configuration);
    }
}

void LocationDownloader::checkAndDownloadLocation(const LocationConfiguration& configuration) {
    // The scenery archive is queued ahead of the pictures and levels. A log line appears only for
    // a file that was really queued.
    if (processResource(configuration.sceneryPath)) {
        Cc::logch(DOWNLOADER_CHANNEL, fmt::format("Downloading location {} in background", configuration.sceneryPath));
    }
    for (const std::string& resource : configuration.locationResources) {
        if (processResource(resource)) {
            Cc::logch(DOWNLOADER_CHANNEL, fmt::format("Downloading location's resource {} in background", resource));
        }
    }
}

bool LocationDownloader::processResource(const std::string& libId) {
    // A file counts as present if it was downloaded before or came with the application.
    const bool isOnDevice = _loader->localLoader().hasLib(libId) || _loader->embedLoader().hasLib(libId);
    if (isOnDevice || !ApplicationConfig::getInstance().versionsFactory.hasStaticFile(libId)) {
        return false;
    }
    // A failed file raises no error, and a finished one leaves the loader by itself.
    _loader->addLibWithParams(libId, std::make_shared<assets::ResourceLoadParams>(assets::ResourceLoadParams{
                                         .libId = libId, .ignoreErrors = true, .autoRemoveItemFromLoader = true}));
    return true;
}

}  // namespace game::player
