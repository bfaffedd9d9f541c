/*
 * Keeps one texture for each address and lets all who ask for it share one load. A request is
 * answered from the cache, joins the decoders that already wait, or starts a load with this object
 * as its decoder. When that load ends, decode() or failed() takes the waiting decoders out and
 * answers those still alive.
 */
#include "assets/AvatarCacheLoader.h"

#include <algorithm>

#include "display/textures/NativeTextureWrapper.h"
#include "display/textures/SubTexture.h"
#include "platform/context/AppContext.h"
#include "platform/util/Cc.h"

namespace game::assets {

using display::SceneryTexture;

AvatarCacheLoader& AvatarCacheLoader::getInstance() {
    return context::AppContext::getOrAdd<AvatarCacheLoader>();
}

void AvatarCacheLoader::dispose() {
    if (_loader) {
        std::exchange(_loader, nullptr)->destroy();
    }
    _decoders.clear();
    unloadAll();
}

void AvatarCacheLoader::loadImage(const std::string& url, const Ref<IResourceDecoder>& decoder) {
    if (url.empty()) {
        return;
    }
    if (const Ref<SceneryTexture>* const cached = _cache.find(url)) {
        if (decoder) {
            decoder->decode(*cached, url);
        }
        return;
    }
    // Asked before the next line, because operator[] creates the entry that marks the load as
    // under way.
    const bool isLoading = _decoders.contains(url);
    _decoders[url].push_back(decoder);
    if (isLoading) {
        return;
    }
    if (!_loader) {
        _loader = make<CoreResourceLoader>("AVATAR_LOADER");
    }
    // The pointer shares ownership of this object but points to its private base, which code
    // outside the class can't convert to.
    _loader->addPhoto(url, url, Ref<IResourceDecoder>(shared_from_this(), this));
    _loader->start();
}

std::vector<Ref<IResourceDecoder>> AvatarCacheLoader::takeWaitingDecoders(const std::string& url) {
    std::vector<Ref<IResourceDecoder>> alive;
    for (const Weak<IResourceDecoder>& decoder : _decoders[url]) {
        if (!decoder.expired()) {
            alive.push_back(decoder.lock());
        }
    }
    // Removed before any decoder is called, so one that asks for the address again from its
    // failed() starts a new load.
    _decoders.erase(url);
    return alive;
}

void AvatarCacheLoader::decode(const Value& item, const std::string& url) {
    const auto picture = item.asObject<display::NativeTextureWrapper>();
    if (!picture) {
        Cc::error("AvatarCacheLoader texture is null");
        failed(url);
        return;
    }
    const Ref<SceneryTexture> texture = SceneryTexture::fromBitmapData(picture);
    // Cached before the decoders hear of it, so one that asks for the address again gets the
    // texture at once.
    _cache.set(url, texture);
    for (const Ref<IResourceDecoder>& decoder : takeWaitingDecoders(url)) {
        decoder->decode(texture, url);
    }
    dispatchEvent(events::Event(CHANGED));
}

void AvatarCacheLoader::failed(const std::string& url) {
    for (const Ref<IResourceDecoder>& decoder : takeWaitingDecoders(url)) {
        decoder->failed(url);
    }
}

std::vector<Ref<SceneryTexture>> AvatarCacheLoader::getAvatars(size_t maxCount,
                                                               std::span<const std::string> skippedUrls) const {
    std::vector<Ref<SceneryTexture>> avatars;
    for (const auto& [url, texture] : _cache) {
        if (std::ranges::count(skippedUrls, url) > 0) {
            continue;
        }
        avatars.push_back(texture);
        if (avatars.size() >= maxCount) {
            break;
        }
    }
    return avatars;
}

void AvatarCacheLoader::unloadAll() {
    _cache = {};
    dispatchEvent(events::Event(CHANGED));
}

void AvatarCacheLoader::unloadFromCache(const std::string& url) {
    if (_cache.remove(url)) {
        dispatchEvent(events::Event(CHANGED));
    }
}

}  // namespace game::assets
