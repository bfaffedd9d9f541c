#include "farm/field/BuilderState.h"

#include <fmt/format.h>

#include "farm/field/panels/MetagameBuildStylesMenu.h"
#include "farm/field/panels/MetagameMenu.h"
#include "farm/field/panels/MetagameTopMenu.h"
#include "platform/util/Cc.h"
#include "shell/Repository.h"
#include "shell/layout/ApplicationLayers.h"
#include "widgets/rewards/RewardEffectsLayer.h"

namespace game::farm {

BuilderState* BuilderState::instance() {
    auto* const state = dynamic_cast<BuilderState*>(shell::Repository::getInstance()->currentState());
    return state && state->initialized() ? state : nullptr;
}

void BuilderState::initialize() {
    shell::ApplicationLayers::getInstance()->gameLayer->addChild(_container);
    _animations = make<AnimationScenarioManager>(*this);
    initUI();
    _isoFeild = make<BuilderField>(*this);
    _marketManager = make<MarketManager>();

    _scroll = make<ui::UIScrollZoomController>();
    _scroll->setName("BuilderStateMapScroller");
    _scroll->manualInit();
    _scroll->activate();
    _scroll->addChildToContainer(_isoFeild);
    _container->addChild(_scroll);
    _isoFeild->setScroll(_scroll);
    _menu->setField(*_isoFeild);
    BuilderState::resize();
    GameState::initialize();
}

void BuilderState::initUI() {
    const shell::ApplicationLayers& layers = *shell::ApplicationLayers::getInstance();
    _menu = make<MetagameMenu>();
    _menuTop = make<MetagameTopMenu>();
    _menuBuildStyles = make<MetagameBuildStylesMenu>();
    layers.uiLayer->addChild(_menu);
    layers.hintsLayer->addChild(_menuTop);
}

ui::StateUI* BuilderState::ui() const {
    return _menu.get();
}

void BuilderState::showUI() {
    if (_isoFeild) {
        _menu->setShown(true);
        _isoFeild->showUI();
    }
}

void BuilderState::hideUI() {
    if (_isoFeild) {
        _menu->setShown(false);
        _isoFeild->hideUI();
    }
}

void BuilderState::resize() {
    const shell::Repository& repository = *shell::Repository::getInstance();
    _scroll->resizeScroll(static_cast<float>(repository.stageWidth()), static_cast<float>(repository.stageHeight()),
                          BuilderField::FIELD_WIDTH, BuilderField::FIELD_HEIGHT);
}

void BuilderState::hide() {
    widgets::RewardEffectsLayer::getInstance().forceComplete();
    GameState::hide();
}

void BuilderState::setActive(bool active) {
    GameState::setActive(active);
    if (!active && initialized()) {
        leave();
    }
}

void BuilderState::leave() {
    _animations->dispose();
    _isoFeild->stopTicking();
}

void BuilderState::stop() {
    GameState::stop();
    _marketManager->stop();
    std::exchange(_menuBuildStyles, nullptr)->removeFromParent(true);
    std::exchange(_menuTop, nullptr)->removeFromParent(true);
    std::exchange(_menu, nullptr)->removeFromParent(true);
    _container->removeFromParent(true);
    _isoFeild = nullptr;
}

// The camera.

void BuilderState::scrollToBuildng(BuilderObjectBase& building, bool animate, float seconds) {
    if (!building.parent()) {
        Cc::error("scrollToBuildng parent == null");
    }
    const Rectangle bounds = building.getObjectBounds(true);
    Cc::log(fmt::format("scrollToBuildng bounds: ({}, {}, {}, {}), positionX:{}, positionY:{}, animate: {}", bounds.x,
                        bounds.y, bounds.width, bounds.height, building.x(), building.y(), animate));
    scrollToFieldCoords(bounds.center(), animate, seconds);
}

void BuilderState::scrollToIsoCoords(Point iso, bool animate, float seconds) {
    Cc::log(fmt::format("scrollToIsoCoords isoX: {}, isoY:{}, animate: {}", iso.x, iso.y, animate));
    scrollToFieldCoords(IsoField::isoToLocal(iso), animate, seconds);
}

void BuilderState::scrollToPlace(std::string_view place, bool animate, float seconds) {
    const auto number = [](std::string_view text) { return static_cast<float>(Value(text).toInt()); };
    if (const size_t colon = place.find(':'); colon != std::string_view::npos) {
        scrollToIsoCoords({number(place), number(place.substr(colon + 1))}, animate, seconds);
    } else if (const Ref<BuilderObjectBase> object =
                   place.empty() ? nullptr : _isoFeild->getObject(TagSelector{place})) {
        scrollToBuildng(*object, animate, seconds);
    }
}

void BuilderState::scrollToFieldCoords(Point point, bool animate, float seconds) {
    if (animate && !_scroll->isActivated()) {
        _scroll->dispatchEventWith(display::Event::COMPLETE);
        return;
    }
    _ed->dispatchEvent(events::Event(FIELD_BEFORE_SCROLL));
    const Point inContent = isoLayerToScroll(point);
    const float zoom = _scroll->contentScale();
    _scroll->setScrollTo({inContent.x * zoom, inContent.y * zoom}, animate, seconds);
}

void BuilderState::scrollZoom(float zoom, bool animate, float seconds) {
    Cc::log(fmt::format("scrollZoom zoom: {}, animate: {}, animateDuration: {}", zoom, animate, seconds));
    _scroll->setZoom(zoom, animate, seconds);
}

void BuilderState::activateScroll() {
    _scroll->horisontalScrollEnabled(true);
    _scroll->verticalScrollEnabled(true);
    _scroll->activate();
}

void BuilderState::deactivateScroll(int reasonDebugCode) {
    _scroll->forceZoomAnimationFinish();
    _scroll->horisontalScrollEnabled(false);
    _scroll->verticalScrollEnabled(false);
    _scroll->deactivate();
    Cc::log(fmt::format("MetagameState.deactivateScroll :: {}", reasonDebugCode));
}

}  // namespace game::farm
