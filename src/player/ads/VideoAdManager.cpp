/*
 * Builds the ad providers from the configuration, keeps asking those without an ad to look for
 * one, and runs one video at a time. _running marks the current video and holds its callback and
 * the muted music; showVideoAdv() fills it and internalAdCallback() empties it.
 */
#include "player/ads/VideoAdManager.h"

#include <algorithm>

#include "platform/context/AppContext.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "player/ads/AmazonAdsProvider.h"
#include "player/ads/TarnAdsProvider.h"
#include "player/config/GameConfig.h"
#include "services/sound/SoundManager.h"

namespace game::player {

namespace {

constexpr const char* ADS_CHANNEL = "VideoAdManager";

/// Networks that a configuration may name, but which have no videos on this platform.
constexpr std::string_view NETWORKS_WITHOUT_VIDEOS[] = {"audienceNetwork", "audienceNetworkInstant", "lifeStreetMedia"};

// The returned hold gives the music back when it is released. Without a sound manager it is empty.
Hold muteMusic() {
    services::SoundManager* const sound = services::SoundManager::getInstance();
    if (!sound) {
        return {};
    }
    sound->muteMusic();
    return Hold(sound, [sound] { sound->unmuteMusic(); });
}

}  // namespace

VideoAdManager& VideoAdManager::getInstance() {
    return context::AppContext::get<VideoAdManager>();
}

void VideoAdManager::dispose() {
    tween::Delayed::killCallsTo(this, &VideoAdManager::checkAdAvalibility);
    // With the list already empty, a callback that asks for another video below is refused.
    _adProviders.clear();
    if (_running) {
        // The name is copied, because internalAdCallback() moves _running away before it passes
        // the name on.
        internalAdCallback(std::string(_running->network), false);
    }
}

void VideoAdManager::initialize() {
    // The flag stays set even if the configuration named no networks, so GameConfig has to be
    // parsed before the first call.
    if (!std::exchange(_inited, true)) {
        initProviders();
        checkAdAvalibility();
    }
}

void VideoAdManager::initProviders() {
    const Value& config = GameConfig::instance().adVideoConfig();
    if (config.isNull()) {
        Cc::logch(ADS_CHANNEL, "Ads are unavaliable");
        return;
    }
    Cc::logch(ADS_CHANNEL, "Init providers");
    for (const auto& [key, settings] : config.entries()) {
        if (!settings["enabled"].asBool()) {
            continue;
        }
        Cc::logch(ADS_CHANNEL, "Init " + key);
        if (const Ref<IVideoAdProvider> provider = makeProvider(key)) {
            provider->initialize(settings);
            _adProviders.push_back({key, settings["order"].toInt(), provider});
        } else {
            Cc::warnch(ADS_CHANNEL, "Unknown ad provider " + key);
        }
    }
    // Lower orders are asked first, and equal ones keep the order of the configuration: a with 2,
    // b with 1 and c with 1 become b, c, a.
    std::ranges::stable_sort(_adProviders, {}, &Network::order);
}

Ref<IVideoAdProvider> VideoAdManager::makeProvider(const std::string& key) const {
    if (key == "tarnAds") {
        return make<TarnAdsProvider>(key, _sdk);
    }
    if (key == "amazonAds") {
        return make<AmazonAdsProvider>(_sdk);
    }
    // A network known to have no videos gets the base class, which never has an ad; null is left
    // for unknown names and leads to the warning.
    return std::ranges::count(NETWORKS_WITHOUT_VIDEOS, key) > 0 ? make<IVideoAdProvider>() : nullptr;
}

// The result points into _adProviders and holds only until that list changes.
const VideoAdManager::Network* VideoAdManager::findProvider(const AdPlacement& placement) const {
    const auto found = std::ranges::find_if(
        _adProviders, [&](const Network& network) { return network.provider->isAdAvaliable(placement); });
    return found == _adProviders.end() ? nullptr : &*found;
}

void VideoAdManager::checkAdAvalibility() {
    for (const Network& network : _adProviders) {
        if (!network.provider->isAdAvaliable({})) {
            network.provider->checkAdAvaliability();
        }
    }
    // Each round schedules the next, so the checks go on until dispose() cancels them.
    tween::Delayed::call(CHECK_INTERVAL, this, &VideoAdManager::checkAdAvalibility);
}

bool VideoAdManager::showVideoAdv(std::string_view userId, std::string_view billingItemName, VideoAdCallback callback) {
    const Network* network = _running ? nullptr : findProvider(_forcedPlacementID);
    if (!network) {
        return false;
    }
    // Set before the provider is called, since it may report a failure at once. Set afterwards,
    // _running would miss that answer and block all later videos.
    _running = {network->key, std::move(callback), muteMusic()};
    network->provider->showVideoAdv(userId, billingItemName, {this, &VideoAdManager::internalAdCallback},
                                    _forcedPlacementID);
    return true;
}

void VideoAdManager::internalAdCallback(const std::string& provider, bool watched) {
    // The member is cleared first, because the callback may start the next video.
    if (std::optional<RunningVideo> ended = std::exchange(_running, std::nullopt)) {
        // The music returns before the callback runs, so that a video started from there mutes it
        // anew.
        ended->silence.release();
        ended->callback(provider, watched);
    }
}

}  // namespace game::player
