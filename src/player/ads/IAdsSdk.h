#pragma once

#include "player/ads/IVideoAdProvider.h"

namespace game::player {

/// The port to the SDKs of the ad networks. Any call may throw.
class IAdsSdk {
public:
    enum class ShowResult { Failed, Skipped, Finished };
    using ShowCallback = Delegate<void(const ShowResult& result)>;

    virtual ~IAdsSdk() = default;

    virtual void initialize(std::string_view gameId, bool testMode) = 0;
    virtual bool isReady(const AdPlacement& placement) const = 0;
    /// The network passes the gamer id on to the game's server. Returns false, and never calls back, when the placement
    /// has nothing that can be shown as an ad.
    virtual bool show(const AdPlacement& placement, std::string_view gamerId, ShowCallback onFinish) = 0;

    virtual void registerAmazonKey(std::string_view key) = 0;
};

}  // namespace game::player
