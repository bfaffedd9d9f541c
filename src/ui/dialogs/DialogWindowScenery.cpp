/*
 * Carries a dialog from its request node through opening and closing to its disposal. setNode()
 * leads through setup() to initialize() and the opening animation; close() announces the end and
 * starts the closing animation, whose completion tells the manager and disposes the dialog. Either
 * animation comes from the template or, where that reports a length of zero, from a default tween
 * of the canvas. _closed is set when closing starts and _opened when opening has completed, so
 * both are false during the opening. Single layers can also be opened and closed on their own
 * timelines.
 */
#include "ui/dialogs/DialogWindowScenery.h"

#include "display/tree/tweenProperties.h"
#include "platform/base/Log.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "services/sound/SoundManager.h"
#include "ui/dialogs/DialogManager.h"

namespace game::ui {

using shell::DialogEvent;
using tween::Delayed;

namespace {

constexpr const char* POPUP_CANVAS = "PopupCanvas";

// The animations of a template that has none of its own: it grows from, and shrinks to, this scale and alpha.
constexpr float FOLDED_SCALE = 0.7F;
constexpr float FOLDED_ALPHA = 0.2F;
constexpr double OPEN_SECONDS = 0.4;
constexpr double CLOSE_SECONDS = 0.3;

void playWindowSound(const std::string& id) {
    if (services::SoundManager* const sounds = services::SoundManager::getInstance()) {
        sounds->playSound(id);
    }
}

}  // namespace

void DialogWindowScenery::construct() {
    UIOrientation::construct();
    setAutoScale(true);
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    // The veil is taken before the node arrives. A dialog that breaks afterwards gives it back in
    // dispose().
    createBlocker();
}

void DialogWindowScenery::dispose() {
    for (tween::Timeline& timeline : _singleLayerTimeLines) {
        timeline.kill();
    }
    _waitScreen.release();
    _clickBlocker.destroy();
    UIOrientation::dispose();
}

void DialogWindowScenery::createBlocker() {
    _clickBlocker = BlockerManager::getInstance().createBlocker();
}

void DialogWindowScenery::setNode(const Ref<const shell::DialogQueueNode>& node) {
    _queueNode = node;
    // The name has to be there before setup(), which goes straight on to the opening animation.
    setName(node->windowName);
    setup(node->windowParam);
}

void DialogWindowScenery::setup(const Ref<Object>& params) {
    _params = params;
    checkAdditionalData();
}

void DialogWindowScenery::checkAdditionalData() {
    initialize();
    openTween();
}

void DialogWindowScenery::updateVisibility(bool visible) {
    setVisible(visible);
    _clickBlocker.updateVisibility(visible);
}

// Opening and closing.

display::DisplayObject& DialogWindowScenery::getCanvasToTween() {
    DisplayObject* const canvas = getElement(POPUP_CANVAS);
    return canvas ? *canvas : *this;
}

void DialogWindowScenery::openTween() {
    // initialize() may already have closed the dialog, and an opening animation would then work
    // against the closing one.
    if (_closed) {
        return;
    }
    _opened = false;
    Cc::logch(DialogManager::CHANNEL, "Dailog openTween(): " + name());
    _tweenOpenClose = createOpenTween();
    playWindowSound("window_open");
}

tween::Tween DialogWindowScenery::createOpenTween() {
    using namespace display;
    // The template's own animation leaves no tween to hold, so delayed calls mark its end and
    // closeTween() has to cancel them separately.
    if (const double length = playOpenTween(); length != 0) {
        Delayed::call(length, this, &UIConstructor::playIdleTweenAction);
        Delayed::call(length, this, &DialogWindowScenery::completeTweenOpen);
        return {};
    }
    DisplayObject& canvas = getCanvasToTween();
    // Read before folding, so that the canvas returns to the scale it had. A canvas at 1.2 starts
    // from 0.7 and grows back to 1.2.
    const float fullScale = canvas.scaleX();
    canvas.setScale(FOLDED_SCALE);
    canvas.setAlpha(FOLDED_ALPHA);
    const tween::Tween growing = tween::to(&canvas, OPEN_SECONDS, {{SCALE, fullScale}, {ALPHA, 1}})
                                     .ease(tween::Ease::BackOut)
                                     .onComplete(this, &DialogWindowScenery::completeTweenOpen);
    Delayed::call(OPEN_SECONDS, this, &UIConstructor::playIdleTweenAction);
    return growing;
}

void DialogWindowScenery::completeTweenOpen() {
    Cc::logch(DialogManager::CHANNEL, "Dailog completeTweenOpen: " + name());
    _opened = true;
    _tweenOpenClose = {};
}

void DialogWindowScenery::close() {
    if (disposed()) {
        return;
    }
    // A listener or a closing that completes at once may drop the last other reference to the
    // dialog.
    const Ref<Object> keptDuringCall = refTo(this);
    touchable = false;
    if (_queueNode) {  // else nobody has requested it
        eventDispatcher().dispatchEvent(DialogEvent(DialogEvent::START_CLOSING_DIALOG, _queueNode));
    }
    Cc::logch(DialogManager::CHANNEL, "Close: " + name());
    _waitScreen.release();
    closeTween();
}

void DialogWindowScenery::closeTween() {
    // Set before the animation is made, so a further close() can't start a second one.
    if (std::exchange(_closed, true)) {
        return;
    }
    // If this call were left waiting, a dialog closed early would be marked as opened while it
    // shrinks, and a subclass could start listening for touches again.
    Delayed::killCallsTo(this, &DialogWindowScenery::completeTweenOpen);
    Delayed::killCallsTo(this, &UIConstructor::playIdleTweenAction);
    _tweenOpenClose.kill();
    _tweenOpenClose = createCloseTween();
    playWindowSound("window_close");
}

tween::Tween DialogWindowScenery::createCloseTween() {
    using namespace display;
    if (const double length = playCloseTween(); length != 0) {
        Delayed::call(length, this, &DialogWindowScenery::completeTweenClose);
        return {};
    }
    DisplayObject& canvas = getCanvasToTween();
    // Any other tween left on the canvas would pull at the same scale and alpha.
    tween::Tweens::killTweensOf(&canvas);
    return tween::to(&canvas, CLOSE_SECONDS, {{SCALE, FOLDED_SCALE}, {ALPHA, FOLDED_ALPHA}})
        .ease(tween::Ease::BackIn)
        .onComplete(this, &DialogWindowScenery::completeTweenClose);
}

void DialogWindowScenery::completeTweenClose() {
    // dialogOnClose() takes the dialog out of its parent and the stack, yet dispose() still has to
    // run on it.
    const Ref<Object> keptDuringCall = refTo(this);
    Cc::logch(DialogManager::CHANNEL, "Dailog completeClose: " + name());
    _tweenOpenClose = {};
    _clickBlocker.destroy();
    if (_dialogManager) {
        _dialogManager->dialogOnClose(*this);
    }
    dispose();
}

// Resizing.

void DialogWindowScenery::onPreResize() {
    // Works on a copy of the handle because the completion callbacks reset _tweenOpenClose during
    // the call. If the dialog is closing, its closing completes here.
    tween::Tween(_tweenOpenClose).finish();
}

void DialogWindowScenery::buildOrUpdateUI(const Ref<const TemplateData>& data) {
    killOldTimeline();
    UIOrientation::buildOrUpdateUI(data);
}

void DialogWindowScenery::onResize() {
    if (!_dialogManager) {
        UIOrientation::onResize();  // the first build, whose failure the manager handles
        return;
    }
    // A later rebuild runs outside openWindow() and its catch, so a failure is caught here and
    // costs only this dialog.
    try {
        UIOrientation::onResize();
    } catch (const std::exception& error) {
        _dialogManager->dropBrokenDialog(_queueNode, this, error);
    }
}

// Waiting for data.

void DialogWindowScenery::hideWhileLoadData() {
    if (DisplayObject* const canvas = getChildByName(POPUP_CANVAS)) {
        canvas->setVisible(false);
    }
    // close() and dispose() release this too, so a dialog that ends while loading doesn't leave
    // the wait screen up.
    _waitScreen = DialogManager::getInstance().showWaitScreen(shell::WaitScreen::LoaderOnly);
}

void DialogWindowScenery::showComleteLoadData() {
    _waitScreen.release();
    if (DisplayObject* const canvas = getChildByName(POPUP_CANVAS)) {
        canvas->setVisible(true);
    }
}

// Single layers.

double DialogWindowScenery::playOpenForLayer(const std::string& layerPath) {
    if (DisplayObject* const object = namedObject(layerPath)) {
        // Shown before the animation starts, since an earlier close has left the object invisible.
        object->setVisible(true);
    }
    _closedLayers.erase(layerPath);
    return playForLayer(layerPath, "open", true);
}

double DialogWindowScenery::playCloseForLayer(const std::string& layerPath) {
    if (namedObject(layerPath)) {
        _closedLayers.insert(layerPath);
    }
    return playForLayer(layerPath, "close", false);
}

double DialogWindowScenery::playForLayer(const std::string& layerPath, std::string_view animation,
                                         bool isShownAfterwards) {
    const TemplateLayer* const layer = getLayerTemplate(layerPath);
    DisplayObject* const object = namedObject(layerPath);
    if (!layer || !object) {
        // A missing layer takes no time, so a caller that waits for the returned length can go on
        // at once.
        return 0;
    }
    // Stops the layer's previous animation. Otherwise a close interrupted by an open would still
    // hide the layer at its end.
    tween::Tweens::killTweensOf(object);
    tween::Timeline timeline = tween::Timeline::create();
    const double length = tweenLayer(*layer, animation, timeline);
    // A call to the object itself, so that the layer's next animation cancels it together with these steps.
    timeline.insert(length, Delayed::call(0, object, [=] { object->setVisible(isShownAfterwards); }));
    timeline.play();
    // Finished timelines are dropped whenever a new one is added, which keeps the list short;
    // dispose() kills those that remain.
    std::erase_if(_singleLayerTimeLines, [](const tween::Timeline& each) { return !each.isActive(); });
    _singleLayerTimeLines.push_back(timeline);
    return length;
}

}  // namespace game::ui
