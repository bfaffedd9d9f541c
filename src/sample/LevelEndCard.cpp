/*
 * Darkens the stage, lets a card with the result and score spring up, and reports one tap through
 * _tapped. The owner has to call resize, because the veil starts as a single unit in size and the
 * card at the origin.
 */
#include "sample/LevelEndCard.h"

#include "display/tree/TouchEvent.h"
#include "display/tree/tweenProperties.h"
#include "platform/tween/Delayed.h"
#include "sample/panelParts.h"
#include "services/text/T.h"

namespace game::sample {

using display::TouchEvent;
using services::T;

void LevelEndCard::construct() {
    setName("LevelEndCard");
    addChild(_veil);
    _veil->setAlpha(0);
    tween::to(_veil, 0.4, {{display::ALPHA, 0.55}});
    _veil->addEventListener(TouchEvent::TOUCH, {this, &LevelEndCard::onTouch});

    addChild(_middle);
    // Touches pass through the card to the veil, so a tap anywhere counts.
    _middle->touchable = false;
    const Ref<DisplayObject> card = _middle->addChild(createCard());
    card->setScale(0.2F);
    tween::to(card, 0.4, {{display::SCALE, 1}}).ease(tween::Ease::BackOut);
}

Ref<display::Sprite> LevelEndCard::createCard() const {
    const auto card = make<Sprite>();
    const Ref<display::Scale9Image> plate = createPlate();
    // The plate lies around the origin, so the card grows from its middle.
    setPlace(*plate, Rectangle{-190, -110, 380, 230});
    card->addChild(plate);

    const auto add = [&](const Ref<DisplayObject>& part, float y) { card->addChild(part)->setY(y); };
    const Ref<DisplayObject> title = createRibbon(T::domainText("levelEnd", _isWon ? "won" : "lost"), 320);
    title->setScale(1.4F);
    add(title, -106);
    add(createText(T::domainText("common", "score"), 22, PALE_BROWN, 330), -44);
    add(createText(std::to_string(_score), 58, BROWN, 330), 4);
    add(createText(T::domainText("levelEnd", _isWon ? "next" : "again"), 24, 0x3F8F23, 330), 72);
    return card;
}

void LevelEndCard::resize(Point stageSize, float scale) {
    // The veil measures 1 by 1, so its scale is its size, whatever the scale of the card.
    _veil->setScaleX(stageSize.x);
    _veil->setScaleY(stageSize.y);
    setPlace(*_middle, stageSize * 0.5F);
    _middle->setScale(scale);
}

/// What follows ends this card, so it waits until the touch is over.
void LevelEndCard::onTouch(display::Event& event) {
    if (static_cast<TouchEvent&>(event).getTouch(_veil.get(), display::TouchPhase::ENDED)) {
        // Without its listener the veil ignores further taps, and _tapped is called once.
        _veil->removeEventListeners();
        tween::Delayed::call(0, _tapped);
    }
}

}  // namespace game::sample
