#pragma once

#include <string>

#include "assets/decoders/IResourceDecoder.h"
#include "display/drawing/Image.h"
#include "display/tree/Sprite.h"
#include "platform/base/Hold.h"

namespace game::ui {

struct ImageLoaderOptions {
    /// The picture is given this width and this height, each by itself; 0 keeps its own.
    int maxWidth = 0;
    int maxHeight = 0;
    /// Called when the picture, or the fallback, is shown.
    Delegate<void()> onLoaded = {};
    /// Shown when loading fails. It stays its giver's.
    Ref<display::SceneryTexture> fallbackTexture = nullptr;
    /// Only keeps the texture, and shows nothing.
    bool justLoadTexture = false;
};

/// Shows a picture that is in no atlas, by its path on the resource server or by its URL, once it has arrived. The
/// picture is given back with the last loader of its address.
class ImageLoader : public display::Sprite, public assets::IResourceDecoder {
public:
    /// With an empty address nothing is ever loaded.
    explicit ImageLoader(std::string url, ImageLoaderOptions options = {})
        : _url(std::move(url)), _options(std::move(options)) {}
    void construct() override;
    void dispose() override;

    const std::string& key() const { return _url; }
    /// Null until the picture has arrived.
    const Ref<display::SceneryTexture>& getTexture() const { return _texture; }
    /// The image that shows the picture. Before that has arrived it is hidden, but can be placed.
    display::Image& getImage();
    void alignImagePivot(std::string_view hAlign, std::string_view vAlign);

    void decode(const Value& item, const std::string& libId) override;
    void failed(const std::string& libId) override;

private:
    void loaded(const Ref<display::SceneryTexture>& texture);
    void updateImage();

    std::string _url;
    ImageLoaderOptions _options;
    std::string _hAlign = "left";
    std::string _vAlign = "top";
    Ref<display::SceneryTexture> _texture;
    Ref<display::Image> _image;
    Hold _lock;
};

}  // namespace game::ui
