#pragma once

#include <map>
#include <span>
#include <string>
#include <vector>

#include "assets/CoreResourceLoader.h"
#include "assets/decoders/IResourceDecoder.h"
#include "platform/base/OrderedMap.h"

namespace game::display {
class SceneryTexture;
}

namespace game::assets {

/// Loads the pictures of players once for each address, and shares each as one texture. They are kept in memory only.
class AvatarCacheLoader : public events::EventDispatcher, private IResourceDecoder {
public:
    /// Dispatched when a picture has been added, or pictures have been unloaded.
    static constexpr const char* CHANGED = "avatarsChanged";

    static AvatarCacheLoader& getInstance();

    void dispose() override;

    /// The decoder, which is held weakly and may be null, gets decode() with the display::SceneryTexture, or failed().
    /// A cached picture is handed over before this returns. An empty address is ignored.
    void loadImage(const std::string& url, const Ref<IResourceDecoder>& decoder = nullptr);
    /// In the order of their arrival. A `maxCount` of 0 counts as 1.
    std::vector<Ref<display::SceneryTexture>> getAvatars(size_t maxCount,
                                                         std::span<const std::string> skippedUrls) const;
    size_t countInCache() const { return _cache.size(); }

    /// A picture that is still shown stays until it isn't any more. Loads that are under way go on.
    void unloadAll();
    void unloadFromCache(const std::string& url);

private:
    void decode(const Value& item, const std::string& url) override;
    void failed(const std::string& url) override;
    std::vector<Ref<IResourceDecoder>> takeWaitingDecoders(const std::string& url);

    OrderedMap<std::string, Ref<display::SceneryTexture>> _cache;
    /// Has an address exactly while its picture is being loaded.
    std::map<std::string, std::vector<Weak<IResourceDecoder>>> _decoders;
    Ref<CoreResourceLoader> _loader;
};

}  // namespace game::assets
