#include "shell/layout/ApplicationLayers.h"

namespace game::shell {

ApplicationLayers::ApplicationLayers(Ref<GameResizer> resizer) : _resizer(std::move(resizer)) {
    setName("ApplicationLayers");
}

void ApplicationLayers::construct() {
    gameLayer = addLayer("GameLayer");
    fieldLayer = make<display::Sprite>();
    addChild(fieldLayer);
    treeLayer = addLayer("LayerTree");
    mapLayer = addLayer("LayerMap");
    uiLayer = addLayer("LayerUI");
    clickBlocker = addLayer("LayerDialogOverlay");
    dialogLayer = addLayer("LayerDialogs");
    tutorialMask = addLayer("TutorialMask");
    tutorialLayer = addLayer("LayerTutorialView");
    stateLoaderLayer = addLayer("LayerStateLoader");
    dialogLayerTop = addLayer("LayerDialogsTop");
    accrualEffectsLayer = addLayer("LayerAccrualEffects");
    hintsLayer = addLayer("LayerHints");
    cursorLayer = addLayer("CursorLayer");

    _resizer->addEventListener(GameResizer::GAME_RESIZE, {this, &ApplicationLayers::resizeHandler});
    layOut();
}

ApplicationLayers::Layer ApplicationLayers::addLayer(std::string_view name) {
    const auto layer = make<display::BaseLayer>(name);
    addChild(layer);
    return layer;
}

void ApplicationLayers::resizeHandler(events::Event& /*event*/) {
    layOut();
}

void ApplicationLayers::layOut() {
    setScale(_resizer->scaleStage() * _resizer->debugScale());
    for (const Layer& layer : {uiLayer, dialogLayer, dialogLayerTop, hintsLayer}) {
        layer->setX(static_cast<float>(_resizer->uiX()));
        layer->setY(static_cast<float>(_resizer->uiY()));
    }
    cursorLayer->setScale(1 / std::min(_resizer->scaleStage(), 1.0F));
}

}  // namespace game::shell
