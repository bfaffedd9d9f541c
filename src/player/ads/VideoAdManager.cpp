#include "player/ads/VideoAdManager.h"

#include <algorithm>

#include "platform/base/Log.h"
#include "platform/context/AppContext.h"
#include "services/sound/SoundManager.h"

namespace game::player {

VideoAdManager& VideoAdManager::getInstance() {
    return context::AppContext::get<VideoAdManager>();
}

void VideoAdManager::initialize() {
    notBuiltYet("the ad networks of \"adVideoConfig\", their placements and their availability check");
}

bool VideoAdManager::isAvaliable() const {
    return std::ranges::any_of(_adProviders, &IVideoAdProvider::isAdAvaliable);
}

bool VideoAdManager::showVideoAdv(std::string_view userId, std::string_view billingItemName, VideoAdCallback callback) {
    const auto provider = std::ranges::find_if(_adProviders, &IVideoAdProvider::isAdAvaliable);
    if (provider == _adProviders.end()) {
        return false;
    }
    _adCallback = std::move(callback);
    if (auto* const sound = context::AppContext::find<services::SoundManager>()) {
        sound->muteMusic();
    }
    (*provider)->showVideoAdv(userId, billingItemName, {this, &VideoAdManager::internalAdCallback});
    return true;
}

void VideoAdManager::internalAdCallback(const std::string& provider, bool watched) {
    if (auto* const sound = context::AppContext::find<services::SoundManager>()) {
        sound->unmuteMusic();
    }
    std::exchange(_adCallback, nullptr)(provider, watched);
}

}  // namespace game::player
