/*
 * Turns a photo address into an image of a fixed size. construct() starts load(), the cache
 * answers through decode() or failed(), and an answer that finds the loader alive leads to
 * initImage(), which adds the picture and calls back. On the way, failed() may go through load()
 * once more with the default avatar.
 */
#include "widgets/social/AvatarLoader.h"

#include "assets/AvatarCacheLoader.h"
#include "assets/CoreLoaderBase.h"
#include "display/drawing/Image.h"
#include "player/social/SocialApi.h"
#include "ui/images/AtlasManager.h"

namespace game::widgets {

AvatarLoader::AvatarLoader(const std::string& url, float maxWidth, float maxHeight,
                           Delegate<void()> loadCompleteCallback)
    : _url(fixAvatarUrl(url)),
      _maxWidth(maxWidth),
      _maxHeight(maxHeight),
      _loadCompleteCallback(std::move(loadCompleteCallback)) {}

std::string AvatarLoader::fixAvatarUrl(const std::string& url) {
    const auto has = [&url](std::string_view text) { return url.find(text) != std::string::npos; };
    // The search covers the whole address and minds the case: "a.gif?x=1" counts as a GIF, "a.GIF"
    // doesn't.
    const bool isGif = has(".gif") && !has("yahoo") && !has("mbga");
    return url.empty() || isGif ? player::SocialApi::getInstance().defaultAvatar() : url;
}

void AvatarLoader::load() {
    if (_url.empty()) {
        failed(_url);  // the cache would never answer
    } else {
        assets::AvatarCacheLoader::getInstance().loadImage(_url, refTo(this));
    }
}

void AvatarLoader::decode(const Value& item, const std::string& /*libId*/) {
    // The cache may answer after the loader was disposed of, and then the picture is dropped.
    if (!disposed()) {
        initImage(item.asObject<display::SceneryTexture>());
    }
}

void AvatarLoader::failed(const std::string& /*libId*/) {
    if (disposed()) {
        return;
    }
    // This comparison ends the chain: when the default avatar itself has failed, the addresses are
    // equal and the atlas icon is used instead of another load().
    if (std::string defaultAvatar = player::SocialApi::getInstance().defaultAvatar(); _url != defaultAvatar) {
        _url = std::move(defaultAvatar);
        load();
    } else {
        initImage(ui::AtlasManager::getTexture(assets::CoreLoaderBase::UI_ATLAS, "IconNoConnectionAvatar"));
    }
}

void AvatarLoader::initImage(const Ref<display::SceneryTexture>& texture) {
    const auto image = make<display::Image>(texture);
    image->setWidth(_maxWidth);
    image->setHeight(_maxHeight);
    addChild(image);
    // Also runs for a fallback picture, so it doesn't tell that the requested photo was loaded.
    _loadCompleteCallback();
}

}  // namespace game::widgets
