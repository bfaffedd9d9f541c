#include "game/start/DovizudivPreloader.h"

#include "platform/util/Cc.h"

namespace game::app {

namespace {

template <class Part, class Make>
void addPart(display::Sprite& container, Ref<Part>& part, Make makePart) {
    try {
        part = makePart();
        container.addChild(part);
    } catch (const std::exception& error) {
        Cc::errorch("App", error.what());
    }
}

}  // namespace

void DovizudivPreloader::initPreloader() {
    _container = make<display::Sprite>();
    _scenery->root()->addChild(_container);
    addPart(*_container, _preloaderContainer, [] { return make<flow::DovizudivPreloaderContainer>(); });
    addPart(*_container, _logo, [this] { return make<flow::GameLogo>(_config->serverLang()); });
    addPart(*_container, _progressBar, [] { return make<flow::DovizudivProgressBar>(); });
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
    if (_progressBar) {
        const float fromBottom = height >= 1.5F * width ? 120 : 65;
        _progressBar->setScale(scale);
        _progressBar->setX(left + (width - _progressBar->width()) / 2);
        _progressBar->setY(top + height - fromBottom * scale);
    }
    if (_logo) {
        _logo->place({left, top, width, height}, scale);
    }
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
    return std::exchange(_preloaderContainer, nullptr);
}

void DovizudivPreloader::complete() {
    if (_logo) {
        _logo->texture()->dispose();
    }
    if (_container) {
        _container->removeFromParent(true);
    }
    _container = nullptr;
    _preloaderContainer = nullptr;
    _logo = nullptr;
    _progressBar = nullptr;
}

}  // namespace game::app
