/*
 * Puts sheets that take touches into one overlay container and gives each caller a Blocker as its
 * share. The dark veil is found again through a weak pointer and shared while it lives; every
 * other request adds a layer of its own. A Blocker refers to its layer weakly, so calls through it
 * do nothing once the layer has gone.
 */
#include "ui/dialogs/BlockerManager.h"

#include <fmt/format.h>

#include "platform/util/Cc.h"
#include "shell/layout/ApplicationLayers.h"

namespace game::ui {

namespace {

constexpr std::string_view BLOCKER_CHANNEL = "BlockerManager";

display::DisplayObjectContainer& overlay() {
    return *context::AppContext::get<shell::ApplicationLayers>().clickBlocker;
}

template <class Layer>
Ref<Layer> addLayer(int index = -1) {
    const auto layer = make<Layer>();
    overlay().addChildAt(layer, index);
    return layer;
}

}  // namespace

void Blocker::updateVisibility(bool visible) const {
    if (const Ref<BlockerLayerBase> layer = _layer.lock()) {
        layer->setVisible(visible);
    }
}

void Blocker::setMaxAlpha(float maxAlpha) const {
    // The cast gives null for an expired layer as well as for one of another kind.
    if (const auto veil = std::dynamic_pointer_cast<BlockerLayerAlpha>(_layer.lock())) {
        veil->setMaxAlpha(maxAlpha);
    }
}

Blocker BlockerManager::createBlocker(float alpha) {
    Cc::logch(BLOCKER_CHANNEL, fmt::format("Create blocker: Blocker, alpha: {}", alpha));
    Ref<BlockerLayerAlpha> veil = _currentVisibleBlocker.lock();
    // A disposed veil can still be referenced elsewhere, so a live pointer alone isn't enough to
    // reuse it.
    if (!veil || veil->disposed()) {
        _currentVisibleBlocker = veil = addLayer<BlockerLayerAlpha>();
    }
    veil->incrementUseCount(alpha);
    return Blocker(veil);
}

Blocker BlockerManager::createBlurBlocker() {
    Cc::logch(BLOCKER_CHANNEL, "Create blocker: BlurBlocker");
    return Blocker(addLayer<BlockerLayerBlur>(0));
}

Blocker BlockerManager::createTransparentBlocker() {
    Cc::logch(BLOCKER_CHANNEL, "Create blocker: TransparentBlocker");
    return Blocker(addLayer<BlockerLayerBase>());
}

Blocker BlockerManager::createBlockerWithDisplay(const Ref<display::DisplayObject>& display) {
    Cc::logch(BLOCKER_CHANNEL, "Create blocker: BlockerWithDisplay");
    const auto layer = addLayer<BlockerLayerBase>();
    layer->addChild(display);
    return Blocker(layer);
}

void BlockerManager::unlockAll() {
    Cc::logch(BLOCKER_CHANNEL, "Blocker unlockAll");
    // Counts down because destroy() may take a layer out of the overlay and shift those after it.
    // With three children, i is 2, 1, 0.
    for (int i = overlay().numChildren(); i-- > 0;) {
        if (const auto layer = refTo(dynamic_cast<BlockerLayerBase*>(overlay().getChildAt(i)))) {
            layer->destroy();
        }
    }
}

}  // namespace game::ui
