#pragma once

#include "assets/CoreResourceLoader.h"
#include "player/locations/LocationFactory.h"

namespace game::player {

/// Fetches the files of the locations that the player is about to reach into the device's cache, in the background.
/// Nothing waits for these downloads, and failures are ignored.
class LocationDownloader : public Object {
public:
    static LocationDownloader& getInstance();

    void construct() override;
    void dispose() override;

    /// Queues what is missing of the group, of the next two locations and of their bonus locations. Only phones keep
    /// downloads, so elsewhere it does nothing.
    void checkSilentDownload(const LocationFactory::Group& group);
    void checkAndDownloadLocation(const LocationConfiguration& configuration);

private:
    /// Queues a file that the server lists and the device lacks, and returns whether it did.
    bool processResource(const std::string& libId);
    void onAllCompelte(events::Event& /*event*/) { _loader->removeAll(); }

    Ref<assets::CoreResourceLoader> _loader;
};

}  // namespace game::player
