/*
 * Builds the loading screen and keeps it laid out: the picture covers the whole stage, while the
 * logo and the bar stay in the safe area. The parts live from initPreloader() to complete(), and
 * the methods that may be called outside that time check for null. The picture can be taken out
 * earlier, to be shown elsewhere.
 */
#include "game/start/DovizudivPreloader.h"

namespace game::app {

void DovizudivPreloader::initPreloader() {
    _container = make<display::Sprite>();
    _scenery->root()->addChild(_container);
    _preloaderContainer = make<flow::DovizudivPreloaderContainer>();
    _logo = make<flow::GameLogo>(_config->serverLang());
    _progressBar = make<flow::DovizudivProgressBar>();
    // Later children are drawn over earlier ones, so the picture goes in first.
    _container->addChild(_preloaderContainer);
    _container->addChild(_logo);
    _container->addChild(_progressBar);
}

void DovizudivPreloader::resize() {
    if (!_preloaderContainer) {
        return;
    }
    const shell::GameResizer& resizer = *_repository->resizer();
    const float unit = resizer.scaleStage();
    _preloaderContainer->resize(static_cast<float>(_scenery->stage()->stageWidth),
                                static_cast<float>(_scenery->stage()->stageHeight));

    // All that the player has to read stays within the safe area.
    const float left = unit * static_cast<float>(resizer.uiX());
    const float top = unit * static_cast<float>(resizer.uiY());
    const float width = unit * static_cast<float>(resizer.uiWidth());
    const float height = unit * static_cast<float>(resizer.uiHeight());
    const float scale = _preloaderContainer->scaleX() * _preloaderContainer->getAnimationScale() * resizer.scaleUI();
    // Tall screens keep the bar further from the bottom. An area of 1000 by 1500 just counts as
    // tall, and at a scale of 2 the bar is placed 240 above its lower edge.
    const float fromBottom = height >= 1.5F * width ? 120 : 65;
    _progressBar->setScale(scale);
    _progressBar->setX(left + (width - _progressBar->width()) / 2);
    _progressBar->setY(top + height - fromBottom * scale);
    _logo->place({left, top, width, height}, scale);
}

void DovizudivPreloader::updateProgress(double percent) {
    if (_progressBar) {
        BasePreloader::updateProgress(percent);
        _progressBar->setProgress(percent / 100);
    }
}

Ref<display::DisplayObject> DovizudivPreloader::removeAndGetContainer() {
    if (_preloaderContainer) {
        _preloaderContainer->removeFromParent();
    }
    // Once detached and forgotten here, the picture isn't removed with the rest by complete(), so
    // it has to be taken before that. From then on resize() does nothing.
    return std::exchange(_preloaderContainer, nullptr);
}

void DovizudivPreloader::complete() {
    if (_container) {
        _container->removeFromParent(true);
    }
    _container = nullptr;
    _preloaderContainer = nullptr;
    _logo = nullptr;
    _progressBar = nullptr;
}

}  // namespace game::app
