#pragma once

#include "player/ads/IAdsSdk.h"

namespace game::player {

/// The one network that shows videos. Its settings are "gameId" and "placementId", the default placement. A video that
/// can't be shown, or whose end is never reported, counts as not watched.
class TarnAdsProvider : public IVideoAdProvider {
public:
    TarnAdsProvider(std::string type, IAdsSdk& sdk) : _type(std::move(type)), _sdk(sdk) {}

    void initialize(const Value& params) override;
    bool isAdAvaliable(const AdPlacement& placement) const override;
    void showVideoAdv(std::string_view userId, std::string_view billingItemName, const VideoAdCallback& callback,
                      const AdPlacement& placement) override;

private:
    AdPlacement choosePlacement(const AdPlacement& wanted) const;
    void handleShowResult(IAdsSdk::ShowResult result, const VideoAdCallback& callback) const;

    std::string _type;
    IAdsSdk& _sdk;
    AdPlacement _placementId;
    bool _available = false;
};

}  // namespace game::player
