#include "ui/dialogs/BlockerLayers.h"

#include <algorithm>

#include "display/textures/NativeTextureWrapper.h"
#include "display/textures/SubTexture.h"
#include "display/tree/tweenProperties.h"
#include "platform/util/Cc.h"
#include "services/scenery/ScreenshotExtension.h"
#include "shell/Repository.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/layout/ApplicationLayers.h"

namespace game::ui {

using shell::Repository;

void BlockerLayerBase::construct() {
    _background->setName("dialogModalBackInvisible");
    _background->setAlpha(0);
    addChild(_background);
    onResize();
    _listening = Repository::getInstance()->resizer()->listen(shell::GameResizer::GAME_RESIZE,
                                                              {this, &BlockerLayerBase::resizeHandler});
}

void BlockerLayerBase::dispose() {
    _listening.release();
    tween::Tweens::killTweensOf(_background.get());
    Sprite::dispose();
}

void BlockerLayerBase::destroy() {
    if (!disposed()) {
        Cc::logch("BlockerManager", "Remove blocker");
        removeFromParent(true);
    }
}

void BlockerLayerBase::onResize() {
    _background->setX(-EXTRA_SIZE);
    _background->setY(-EXTRA_SIZE);
    _background->setWidth(static_cast<float>(Repository::getInstance()->stageWidth()) + 2 * EXTRA_SIZE);
    _background->setHeight(static_cast<float>(Repository::getInstance()->stageHeight()) + 2 * EXTRA_SIZE);
}

void BlockerLayerAlpha::construct() {
    BlockerLayerBase::construct();
    _background->setName("dialogModalBackAlpha");
}

void BlockerLayerAlpha::incrementUseCount(float alpha) {
    _alpha = alpha;
    ++_useCount;
    touchable = true;
    playAppear();
}

void BlockerLayerAlpha::setMaxAlpha(float maxAlpha) {
    if (std::exchange(_maxAlpha, maxAlpha) != maxAlpha && _useCount > 0) {
        _alpha = maxAlpha;
        playAppear();
    }
}

void BlockerLayerAlpha::playAppear() {
    tween::Tweens::killTweensOf(_background.get());
    tween::to(_background, 0.4, {{display::ALPHA, std::min(_maxAlpha, _alpha)}});
}

/// The use count may be 0 already, because BlockerManager::unlockAll() ends the uses of everybody.
void BlockerLayerAlpha::destroy() {
    if (disposed() || _useCount == 0 || --_useCount > 0) {
        return;
    }
    touchable = false;  // a player goes on as soon as the dialog is gone
    tween::Tweens::killTweensOf(_background.get());
    if (_background->alpha() == 0) {
        destroyAlphaLayer();
    } else {
        tween::to(_background, 0.2, {{display::ALPHA, 0}}).onComplete(this, &BlockerLayerAlpha::destroyAlphaLayer);
    }
}

void BlockerLayerBlur::dispose() {
    destroyTexture();
    BlockerLayerBase::dispose();
}

/// Draws the blurred picture anew. Without one the base's background stays, so the layer still takes the touches.
void BlockerLayerBlur::onResize() {
    BlockerLayerBase::onResize();
    destroyTexture();
    if (shell::ApplicationConfig::getInstance().isMobileCanvas()) {
        return;
    }
    const shell::ApplicationLayers& layers = *shell::ApplicationLayers::getInstance();
    const auto showDialogs = [&layers](bool isShown) {
        for (const shell::ApplicationLayers::Layer& layer :
             {layers.clickBlocker, layers.dialogLayer, layers.dialogLayerTop}) {
            layer->setVisible(isShown);
        }
    };
    showDialogs(false);
    try {
        captureTexture();
    } catch (const std::exception&) {
        Cc::errorch("BlockerLayerBlur", "Error creating screenshot for blur layer");
    }
    showDialogs(true);
}

void BlockerLayerBlur::captureTexture() {
    const Ref<display::NativeTextureWrapper> screenshot = services::ScreenshotExtension::makeScreenshot();
    services::ScreenshotExtension::blurNativeTexture(*screenshot);
    _image = make<display::Image>(display::SceneryTexture::fromBitmapData(screenshot));
    _image->setWidth(static_cast<float>(Repository::getInstance()->stageWidth()));
    _image->setHeight(static_cast<float>(Repository::getInstance()->stageHeight()));
    addChild(_image);
}

void BlockerLayerBlur::destroyTexture() {
    if (const Ref<display::Image> image = std::exchange(_image, nullptr)) {
        const Ref<display::SceneryTexture> texture = image->texture();
        image->removeFromParent(true);
        texture->dispose();
    }
}

}  // namespace game::ui
