#pragma once

#include <string>

#include "display/text/Button.h"
#include "ui/images/ImageLoader.h"

namespace game::ui {

/// A display object around one texture, which is given or loaded from an address. It disposes the texture when it ends.
class TextureByURL : public display::DisplayObjectContainer {
public:
    explicit TextureByURL(std::string url) : _url(std::move(url)) {}
    explicit TextureByURL(Ref<display::SceneryTexture> texture) : _ownTexture(std::move(texture)) {}
    void construct() override;
    void dispose() override;

private:
    virtual void show(const Ref<display::SceneryTexture>& texture) = 0;
    void onImageLoadCompleted() { show(_loader->getTexture()); }

    std::string _url;
    Ref<display::SceneryTexture> _ownTexture;
    Ref<ImageLoader> _loader;
};

/// The texture as a plain image.
class ImageByURL : public TextureByURL {
public:
    using TextureByURL::TextureByURL;

    void alignImagePivot(std::string_view hAlign, std::string_view vAlign);

private:
    void show(const Ref<display::SceneryTexture>& texture) override;

    Ref<display::Image> _image;
    std::string _hAlign = "left";
    std::string _vAlign = "top";
};

/// The texture as a plain button.
class ButtonByURL : public TextureByURL {
public:
    using TextureByURL::TextureByURL;

    Delegate<void()> onClickCallback;

private:
    void show(const Ref<display::SceneryTexture>& texture) override;
    void onClick(display::Event& /*event*/) { onClickCallback(); }
};

}  // namespace game::ui
