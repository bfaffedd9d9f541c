/*
 * Asks the shared resource loader for a picture and gets the answer in decode() or failed(),
 * possibly after its own disposal. From the request until dispose() it holds a lock on the
 * address, and these locks decide which loader disposes the texture. The image itself is made on
 * first need, so it can be placed and aligned before there is a picture.
 */
#include "ui/images/ImageLoader.h"

#include <fmt/format.h>

#include "assets/CoreResourceLoader.h"
#include "assets/EmbedManager.h"
#include "assets/libraries/AssetManager.h"
#include "display/textures/NativeTextureWrapper.h"
#include "display/textures/SubTexture.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"

namespace game::ui {

using assets::AssetManager;
using assets::CoreResourceLoader;

void ImageLoader::construct() {
    constexpr const char* LOADER = "image_loader";
    Cc::debugch("Image", _url);
    if (_url.empty()) {
        return;
    }
    // Parts of a path come from the server's replies, and must not lead out of the resources' folder.
    if (_url.find("://") == std::string::npos && (_url.starts_with('/') || _url.find("..") != std::string::npos)) {
        Cc::warnch("ImageLoader", "refused the path " + _url);
        // A refused path ends like a failed load, fallback included, but through a delayed call
        // and not from within construct().
        tween::Delayed::call(0, this, [this] { failed(_url); });
        return;
    }
    _lock = AssetManager::hold(_url);
    Ref<CoreResourceLoader> loader = CoreResourceLoader::getLoader(LOADER);
    if (!loader) {
        loader = make<CoreResourceLoader>(LOADER);
    }
    loader->start();
    loader->addImage(_url, _url, refTo(this));
}

void ImageLoader::dispose() {
    // The loader's own lock has to go first, or hasLocks() would count it and the texture would
    // not be disposed.
    _lock.release();
    if (_texture && !AssetManager::hasLocks(_url)) {
        _texture->dispose();
    }
    _texture = nullptr;
    Sprite::dispose();
}

display::Image& ImageLoader::getImage() {
    if (!_image) {
        _image = make<display::Image>(assets::EmbedManager::getMissingTexture());
        _image->setVisible(false);
        addChild(_image);
    }
    return *_image;
}

void ImageLoader::alignImagePivot(std::string_view hAlign, std::string_view vAlign) {
    _hAlign = hAlign;
    _vAlign = vAlign;
    updateImage();
}

void ImageLoader::decode(const Value& item, const std::string& /*libId*/) {
    const auto picture = item.asObject<display::NativeTextureWrapper>();
    if (disposed()) {
        // dispose() has already run and never saw this picture, so it is disposed here unless
        // another holder has a lock on the address.
        if (picture && !AssetManager::hasLocks(_url)) {
            picture->dispose();
        }
        return;
    }
    if (!picture) {
        Cc::errorch("ImageLoader", fmt::format("Fail url:{} data:{}", _url, item.toText()));
        return;
    }
    _texture = display::SceneryTexture::fromBitmapData(picture);
    if (!_options.justLoadTexture) {
        loaded(_texture);
    }
    // Runs with justLoadTexture too, and after _texture is set, so the callback can call
    // getTexture().
    _options.onLoaded();
}

void ImageLoader::failed(const std::string& /*libId*/) {
    if (disposed()) {
        return;
    }
    const bool hasFallback = _options.fallbackTexture != nullptr;
    Cc::warnch("ImageLoader", fmt::format("failed to load {}, fallbackTexture isists = {}", _url, hasFallback));
    if (hasFallback) {
        // The fallback is not stored in _texture, so dispose() leaves it to its giver.
        loaded(_options.fallbackTexture);
        _options.onLoaded();
    }
}

void ImageLoader::loaded(const Ref<display::SceneryTexture>& texture) {
    getImage().initImage(texture);
    _image->setVisible(true);
    updateImage();
}

void ImageLoader::updateImage() {
    if (!_image) {
        return;
    }
    // Each side is set without regard to the other: a 200 by 100 picture with only maxWidth 50
    // becomes 50 by 100.
    if (_options.maxWidth != 0) {
        _image->setWidth(static_cast<float>(_options.maxWidth));
    }
    if (_options.maxHeight != 0) {
        _image->setHeight(static_cast<float>(_options.maxHeight));
    }
    _image->alignPivot(_hAlign, _vAlign);
}

}  // namespace game::ui
