/*
 * Shows one of four looks and follows a touch from press to release. Changes of the state or of a
 * look end in refreshState(), which puts the texture on the body and the scale and opacity on the
 * container, so that the label shrinks and fades along. The label is made on demand by label(), so
 * a button without text can do without one.
 */
#include "display/text/Button.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "display/tree/Stage.h"
#include "display/tree/TouchEvent.h"

namespace game::display {

// The looks must stand in the order of the State enum, because states index this array and
// setState() turns a position back into a state. Without a texture of its own, "down" shrinks to
// 0.9 and "disabled" fades to 0.5 instead.
Button::Button(Ref<SceneryTexture> upState, std::string_view text, Ref<SceneryTexture> downState,
               Ref<SceneryTexture> overState, Ref<SceneryTexture> disabledState)
    : _looks{{{ButtonState::UP, std::move(upState)},
              {ButtonState::DOWN, downState, downState ? 1 : 0.9F},
              {ButtonState::OVER, std::move(overState)},
              {ButtonState::DISABLED, disabledState, 1, disabledState ? 1 : 0.5F}}},
      _firstText(text) {}

void Button::construct() {
    if (!upState()) {
        throw std::invalid_argument("Texture 'upState' cannot be null");
    }
    touchGroup = true;
    setUseHandCursor(true);
    _body = make<Image>(upState());
    _contents = make<Sprite>();
    _contents->addChild(_body);
    addChild(_contents);
    _textBounds = _body->bounds();
    // This has to come after the container and the text bounds are set, as a label needs both.
    setText(std::exchange(_firstText, {}));
    addEventListener(TouchEvent::TOUCH, {this, &Button::onTouch});
}

void Button::dispose() {
    if (_label) {
        _label->dispose();  // the label may not be a child at the moment, so the container wouldn't dispose of it
    }
    DisplayObjectContainer::dispose();
}

// Only the look changes here; whether touches count is up to setEnabled().
void Button::setState(std::string_view name) {
    const auto look = std::ranges::find(_looks, name, &Look::name);
    if (look == _looks.end()) {
        throw std::invalid_argument(fmt::format("Invalid button state: {}", name));
    }
    show(static_cast<State>(look - _looks.begin()));
}

void Button::setEnabled(bool enabled) {
    if (enabled != _enabled) {
        _enabled = enabled;
        show(enabled ? UP : DISABLED);
    }
}

void Button::setUpState(const Ref<SceneryTexture>& texture) {
    if (!texture) {
        throw std::invalid_argument("Texture 'upState' cannot be null");
    }
    change(_looks[UP].texture, texture);
}

void Button::refreshState() {
    const Look& look = _looks[_state];
    _body->setTexture(look.texture ? look.texture : upState());
    _contents->setAlpha(look.alpha);
    _contents->setScale(look.scale);
    // Half of the lost size goes to each side, which keeps the picture centred: a body 100 wide at
    // scale 0.9 moves by 5.
    _contents->setX((1 - look.scale) / 2 * _body->width());
    _contents->setY((1 - look.scale) / 2 * _body->height());
}

TextField& Button::label() {
    if (!_label) {
        _label = make<TextField>(_textBounds.width, _textBounds.height, "", TextField::FALLBACK_FONT);
        _label->touchable = false;
        _label->setAutoScale(true);
    }
    // The box is applied on each access, so setTextBounds() only has to store the bounds and call
    // this.
    _label->setWidth(_textBounds.width);
    _label->setHeight(_textBounds.height);
    _label->setX(_textBounds.x);
    _label->setY(_textBounds.y);
    return *_label;
}

void Button::setText(std::string_view text) {
    if (text.empty() && !_label) {
        return;
    }
    label().setText(text);
    if (text.empty()) {
        // The label is detached but kept, so its font and alignment are still there when a text
        // returns.
        _label->removeFromParent();
    } else if (!_label->parent()) {
        _contents->addChild(_label);
    }
}

void Button::setTextBounds(const Rectangle& bounds) {
    _textBounds = bounds;
    label();
}

void Button::readjustSize(bool resetTextBounds) {
    _body->readjustSize();
    if (resetTextBounds && _label) {
        setTextBounds(_body->bounds());
    }
}

void Button::onTouch(TouchEvent& event) {
    if (!_enabled) {
        return;
    }
    const Touch* const touch = event.getTouch(this);
    // No touch is on the button any more, for example because the mouse has left it.
    if (!touch) {
        show(UP);
        return;
    }
    const std::string_view phase = touch->phase();
    if (phase == TouchPhase::HOVER) {
        show(OVER);
    } else if (phase == TouchPhase::BEGAN && _state != DOWN) {
        // Measured before show(DOWN) shrinks the contents. A button from x 200 to 300 stays
        // pressed between 150 and 350.
        _triggerBounds = getBounds(stage()).inflated(MAX_DRAG_DIST, MAX_DRAG_DIST);
        show(DOWN);
    } else if (phase == TouchPhase::MOVED) {
        const bool isNear = _triggerBounds.contains(Point{touch->globalX(), touch->globalY()});
        // A finger that comes back into the area presses the button again; what counts is where it
        // was last seen before the release.
        show(isNear ? DOWN : UP);
    } else if (phase == TouchPhase::ENDED && _state == DOWN) {
        // The state is reset before the event goes out, so a listener that disables the button
        // isn't overruled afterwards.
        show(UP);
        dispatchEventWith(Event::TRIGGERED, true);
    }
}

}  // namespace game::display
