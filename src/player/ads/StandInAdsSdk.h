#pragma once

#include <set>

#include "player/ads/IAdsSdk.h"
#include "player/stand_in/StandInScript.h"

namespace game::player {

/// Stands in for the ad networks. It has a video whenever there is a connection, and shows the stand-in box in its
/// place: Success counts as watched to the end, Cancel as skipped.
class StandInAdsSdk : public Object, public IAdsSdk {
public:
    void initialize(std::string_view gameId, bool testMode) override;
    bool isReady(const AdPlacement& placement) const override;
    bool show(const AdPlacement& placement, std::string_view gamerId, ShowCallback onFinish) override;
    void registerAmazonKey(std::string_view key) override;

    /// The calls are "initialize" and "registerAmazonKey", which throw for the outcome Error; "content", for which it
    /// means that there is nothing to show; and "show".
    StandInScript script;
    std::set<AdPlacement> placementsWithoutAd;
};

}  // namespace game::player
