/*
 * Brings a texture to show(), where a subclass wraps it in an image or a button. A given texture
 * is shown during construct(), a loaded one when its loader reports it.
 */
#include "ui/images/ImageByURL.h"

namespace game::ui {

void TextureByURL::construct() {
    if (_ownTexture) {
        show(_ownTexture);
        return;
    }
    // Constructed in two steps, because a picture that is at hand arrives inside construct().
    _loader = std::make_shared<ImageLoader>(
        _url, ImageLoaderOptions{.onLoaded = {this, &TextureByURL::onImageLoadCompleted}, .justLoadTexture = true});
    _loader->construct();
}

void TextureByURL::dispose() {
    // The children go before the texture they draw. A loaded texture is left to its loader, which
    // spares it while other locks on its address remain.
    DisplayObjectContainer::dispose();
    if (_loader) {
        _loader->dispose();
    } else {
        _ownTexture->dispose();
    }
}

void ImageByURL::alignImagePivot(std::string_view hAlign, std::string_view vAlign) {
    _hAlign = hAlign;
    _vAlign = vAlign;
    // Before the picture arrives the alignment is only remembered, and show() applies it.
    if (_image) {
        _image->alignPivot(hAlign, vAlign);
    }
}

void ImageByURL::show(const Ref<display::SceneryTexture>& texture) {
    _image = make<display::Image>(texture);
    _image->alignPivot(_hAlign, _vAlign);
    addChild(_image);
}

void ButtonByURL::show(const Ref<display::SceneryTexture>& texture) {
    addChild(make<display::Button>(texture))
        ->addEventListener(display::Event::TRIGGERED, {this, &ButtonByURL::onClick});
}

}  // namespace game::ui
