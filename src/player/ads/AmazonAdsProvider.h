#pragma once

#include "platform/util/Cc.h"
#include "player/ads/IAdsSdk.h"

namespace game::player {

/// Only registers the application with the network, by the setting "key". It never has a video.
class AmazonAdsProvider : public IVideoAdProvider {
public:
    explicit AmazonAdsProvider(IAdsSdk& sdk) : _sdk(sdk) {}

    void initialize(const Value& params) override {
        const std::string& key = params["key"].asString();
        if (key.empty()) {
            return;
        }
        Cc::logch(CHANNEL, "Try to register Amazon mobile ads app");
        try {
            _sdk.registerAmazonKey(key);
        } catch (const std::exception& error) {
            Cc::logch(CHANNEL, std::string("Error init amazon ads ") + error.what());
        }
    }

private:
    static constexpr const char* CHANNEL = "AmazonAds";

    IAdsSdk& _sdk;
};

}  // namespace game::player
