#pragma once

#include "platform/base/Object.h"
#include "player/config/IRemoteConfigService.h"

namespace game::player {

/// Stands in for a remote-configuration service. It asks no network: a fetch brings the flags of `published`, and those
/// of the file remoteConfig.json in the game's data folder, such as {"easy_levels": 0}, where there is one.
class StandInRemoteConfig : public Object, public IRemoteConfigService {
public:
    static constexpr const char* FILE_NAME = "remoteConfig.json";

    void setDefaults(Flags defaults) override { _defaults = std::move(defaults); }
    void fetch(std::function<void()> onFetched) override;
    int getIntParam(std::string_view name) const override;

    // The script.

    Flags published;
    double fetchSeconds = 0;
    /// A fetch then brings nothing.
    bool unreachable = false;

private:
    void activatePublishedFlags();

    Flags _defaults;
    Flags _active;
};

}  // namespace game::player
