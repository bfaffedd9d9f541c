#pragma once

#include <vector>

#include "platform/base/Hold.h"
#include "player/ads/IAdsSdk.h"

namespace game::player {

/// Shows rewarded videos. The game configuration's "adVideoConfig" names the ad networks and their order; a video comes
/// from the first that has one. The music is muted meanwhile.
class VideoAdManager : public Object {
public:
    /// Seconds between two requests to the providers that have no ad.
    static constexpr double CHECK_INTERVAL = 15;

    static VideoAdManager& getInstance();

    explicit VideoAdManager(IAdsSdk& sdk) : _sdk(sdk) {}
    /// A video that is running ends as not watched.
    void dispose() override;

    /// Makes the providers, once.
    void initialize();
    /// For the console: from now on the providers are asked for this placement in place of their default.
    void forcePlacementId(std::string id) { _forcedPlacementID = std::move(id); }

    bool isAvaliable() const { return findProvider({}) != nullptr; }
    /// Returns false, and never calls back, when no provider has a video or another one is running. Otherwise it calls
    /// back exactly once.
    bool showVideoAdv(std::string_view userId, std::string_view billingItemName, VideoAdCallback callback);

private:
    struct Network {
        std::string key;
        int order;
        Ref<IVideoAdProvider> provider;
    };
    struct RunningVideo {
        std::string network;
        VideoAdCallback callback;
        Hold silence;
    };

    void initProviders();
    Ref<IVideoAdProvider> makeProvider(const std::string& key) const;
    const Network* findProvider(const AdPlacement& placement) const;
    void checkAdAvalibility();
    void internalAdCallback(const std::string& provider, bool watched);

    IAdsSdk& _sdk;
    std::vector<Network> _adProviders;
    std::optional<RunningVideo> _running;
    AdPlacement _forcedPlacementID;
    bool _inited = false;
};

}  // namespace game::player
