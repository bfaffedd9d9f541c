#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/base/Delegate.h"
#include "platform/base/Value.h"

namespace game::player {

/// Is told the key of the ad network, and whether the video was watched to its end.
using VideoAdCallback = Delegate<void(const std::string& provider, bool watched)>;

/// The id of a place for ads at a network; none for the provider's default.
using AdPlacement = std::optional<std::string>;

/// One ad network. The defaults are those of a network that never has a video on this platform.
class IVideoAdProvider : public Object {
public:
    /// Takes the network's entry of "adVideoConfig".
    virtual void initialize(const Value& /*params*/) {}
    /// Asks the network to look for an ad.
    virtual void checkAdAvaliability() {}
    virtual bool isAdAvaliable(const AdPlacement& /*placement*/) const { return false; }
    /// Called only while an ad is available. It calls back exactly once, unless the provider ends first.
    virtual void showVideoAdv(std::string_view /*userId*/, std::string_view /*billingItemName*/,
                              const VideoAdCallback& /*callback*/, const AdPlacement& /*placement*/) {}
};

}  // namespace game::player
