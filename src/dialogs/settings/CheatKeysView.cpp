/*
 * Turns taps in the bottom corners of the screen into toggles for two held keys. The view listens
 * on the stage rather than on itself, changes the shared key state, and then shows or hides its
 * icons from that state, which it keeps no copy of.
 */
#include "dialogs/settings/CheatKeysView.h"

#include "assets/CoreLoaderBase.h"
#include "display/tree/Sprite.h"
#include "display/tree/Stage.h"
#include "display/tree/TouchEvent.h"
#include "display/tree/TouchPhase.h"
#include "ui/elements/UIButton.h"

namespace game::dialogs {

using display::Stage;

namespace {

// Climbs through the parents, since a touch usually lands on a button's image or label. Running
// out of parents means that there is no button.
bool isPartOfButton(const display::DisplayObject* object) {
    return object && (dynamic_cast<const ui::UIButton*>(object) || isPartOfButton(object->parent()));
}

}  // namespace

void CheatKeysView::construct() {
    UIElement::construct();
    // The icons must not catch touches meant for the dialog under them.
    touchable = false;
    _cntrlView = addKeyIcon("requirementIconSuper", _area.left());
    _shiftView = addKeyIcon("requirementIconRed", _area.right());
    _hearingTouches = Stage::globalStage->listen(display::TouchEvent::TOUCH, {this, &CheatKeysView::onCheatTouch});
    showKeys();
}

void CheatKeysView::dispose() {
    _hearingTouches.release();
    UIElement::dispose();
}

display::DisplayObject* CheatKeysView::addKeyIcon(const std::string& name, float x) {
    const auto holder = make<display::Sprite>();
    holder->setName(name);
    holder->setScale(2);
    holder->setX(x);
    holder->setY(_area.bottom());
    addChild(holder);
    updateIcon(name, holder.get(), {.atlasName = assets::CoreLoaderBase::UI_ATLAS});
    return holder.get();
}

void CheatKeysView::onCheatTouch(display::TouchEvent& event) {
    constexpr float CORNER = 0.2F;  // of the stage's width and height
    const Stage& screen = *Stage::globalStage;
    const display::Touch* const touch = event.getTouch(&screen, display::TouchPhase::ENDED);
    // Taps on buttons are left out, so pressing one near a corner does not flip a key. On a stage
    // 1000 high, only touches that end at 800 or lower down count.
    if (!touch || isPartOfButton(touch->target()) ||
        touch->globalY() < (1 - CORNER) * static_cast<float>(screen.stageHeight)) {
        return;
    }
    const float across = touch->globalX() / static_cast<float>(screen.stageWidth);
    const ICheatKeys::Keys held = _keys.keys();
    // Comparing with != flips a key when its corner is hit and keeps it otherwise: 0.1 across
    // flips ctrl, 0.9 flips shift, and 0.5 changes neither.
    _keys.setKeys({.ctrl = held.ctrl != (across < CORNER), .shift = held.shift != (across > 1 - CORNER)});
    showKeys();
}

void CheatKeysView::showKeys() {
    _cntrlView->setVisible(_keys.keys().ctrl);
    _shiftView->setVisible(_keys.keys().shift);
}

}  // namespace game::dialogs
