/*
 * Builds a speech bubble from an image and a label, and animates its scale. The owner calls start
 * to let it grow from nothing and end to let it shrink; after that the bubble removes itself.
 */
#include "board_view/mechanics/milk/FriendHelpHintObject.h"

#include "board_view/graphics/StoneAssets.h"
#include "display/text/TextField.h"
#include "display/tree/tweenProperties.h"
#include "platform/tween/Tween.h"
#include "platform/tween/Tweens.h"
#include "services/text/T.h"

namespace game::board_view {

namespace {

constexpr double BUBBLE_SECONDS = 0.3;

}  // namespace

void FriendHelpHintObject::construct() {
    const Ref<display::Image> bubble = StoneAssets::getInstance()->getImage("friendHelpBubble");
    bubble->setY(-46);
    addChild(bubble);

    const auto label = make<display::TextField>(92.0F, 32.0F, services::T::domainText("friendHelp", "hint"), _fontName,
                                                22.0F, 0x6B3A14U);
    label->setName("tfTxt");
    label->setAutoScale(true);
    label->alignPivot();
    label->setY(-49);
    // Added after the image, so the text is drawn in front of it.
    addChild(label);
}

void FriendHelpHintObject::dispose() {
    // A tween must not go on changing the bubble once it is disposed of.
    tween::Tweens::killTweensOf(this);
    Sprite::dispose();
}

void FriendHelpHintObject::start() {
    setScale(0);
    tween::to(this, BUBBLE_SECONDS, {{display::SCALE, 1}}).ease(tween::Ease::BackOut);
}

void FriendHelpHintObject::end() {
    // The bubble may still be growing; two tweens would then compete for the scale.
    tween::Tweens::killTweensOf(this);
    tween::to(this, BUBBLE_SECONDS, {{display::SCALE, 0}}).ease(tween::Ease::BackIn).onComplete(this, [this] {
        removeFromParent(true);
    });
}

}  // namespace game::board_view
