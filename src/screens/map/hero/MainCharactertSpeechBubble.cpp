/*
 * Builds the bubble from a dialog template, fills in the message and scales it in and out, with
 * end() as the last call because it disposes the bubble.
 */
#include "screens/map/hero/MainCharactertSpeechBubble.h"

#include "assets/CoreLoaderBase.h"
#include "display/tree/tweenProperties.h"

namespace game::screens {

namespace {

constexpr double BUBBLE_SECONDS = 0.3;

}  // namespace

void MainCharactertSpeechBubble::construct() {
    UIConstructor::construct();
    setName("mainCharactertSpeechBubble");
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    buildOrUpdateUI(getTemplateData(assets::CoreLoaderBase::DIALOGS, "SpeechBuble"));
    setTfText("tfMessage", _messageText);
    initTouch();
}

void MainCharactertSpeechBubble::dispose() {
    tween::Tweens::killTweensOf(this);
    UIConstructor::dispose();
}

void MainCharactertSpeechBubble::start() {
    // The scale is -1 under a mirrored heroine, so it is read before setScale() wipes it out.
    const float fullScaleX = scaleX();
    setScale(0);
    tween::to(this, BUBBLE_SECONDS, {{display::SCALE_X, fullScaleX}, {display::SCALE_Y, 1}}).ease(tween::Ease::BackOut);
}

void MainCharactertSpeechBubble::end() {
    // The bubble may be closed while it still grows, and two tweens would then pull at the same
    // scale.
    tween::Tweens::killTweensOf(this);
    tween::to(this, BUBBLE_SECONDS, {{display::SCALE_X, 0}, {display::SCALE_Y, 0}})
        .ease(tween::Ease::BackIn)
        .onComplete(this, [this] { removeFromParent(true); });
}

}  // namespace game::screens
