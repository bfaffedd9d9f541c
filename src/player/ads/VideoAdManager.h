#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "platform/base/Delegate.h"

namespace game::player {

/// Is told the key of the ad network, and whether the video was watched to its end.
using VideoAdCallback = Delegate<void(const std::string& provider, bool watched)>;

/// One ad network.
class IVideoAdProvider : public Object {
public:
    virtual bool isAdAvaliable() const = 0;
    virtual void showVideoAdv(std::string_view userId, std::string_view billingItemName, VideoAdCallback callback) = 0;
};

/// Shows rewarded videos through the first provider that has one. The music is muted meanwhile.
class VideoAdManager : public Object {
public:
    static VideoAdManager& getInstance();

    /// Makes the providers that the game configuration names.
    void initialize();
    void addProvider(Ref<IVideoAdProvider> provider) { _adProviders.push_back(std::move(provider)); }

    bool isAvaliable() const;
    /// Returns false, and never calls back, when no provider has a video.
    bool showVideoAdv(std::string_view userId, std::string_view billingItemName, VideoAdCallback callback);

private:
    void internalAdCallback(const std::string& provider, bool watched);

    std::vector<Ref<IVideoAdProvider>> _adProviders;
    VideoAdCallback _adCallback;
};

}  // namespace game::player
