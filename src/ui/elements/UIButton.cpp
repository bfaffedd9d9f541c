/*
 * Maps the state of a button to one look and one label, and animates a press where no look exists
 * for it. updateStates() gathers the children into arrays indexed by state, and refreshState()
 * shows the entry for the current one. A press shrinks the button away from its remembered normal
 * position and its template scale, and each refresh first restores both, so code that moves the
 * button has to keep _normalPosition up to date.
 */
#include "ui/elements/UIButton.h"

#include <stdexcept>

#include "display/tree/tweenProperties.h"
#include "shell/config/ApplicationConfig.h"

namespace game::ui {

namespace {

/// In the order of UIElement::State.
constexpr std::string_view STATE_NAMES[] = {"up", "over", "down", "disabled"};
constexpr float PRESSED_SCALE = 0.9F;
constexpr double PRESS_SECONDS = 0.15;

/// Shows only this one of the children; the first one if it is null.
template <class Children>
void showOnly(const Children& children, display::DisplayObject* one) {
    for (const auto& child : children) {
        if (child) {
            child->setVisible(false);
        }
    }
    // With neither a look for the state nor a first one, everything stays hidden.
    if (display::DisplayObject* const shown = one ? one : children.front().get()) {
        shown->setVisible(true);
    }
}

}  // namespace

void UIButton::construct() {
    UIElement::construct();
    initTouch();
}

void UIButton::dispose() {
    _pressTween.kill();
    UIElement::dispose();
}

void UIButton::updateStates() {
    _normalPosition = {x(), y()};
    for (size_t i = 0; i < STATES; ++i) {
        _looks[i] = refTo(getChildByName(STATE_NAMES[i]));
        _labels[i] = refTo(getTextField(std::string("tfLabel_").append(STATE_NAMES[i])));
    }
    if (!_labels.front()) {
        _labels.front() = refTo(getTextField("tfLabel"));
    }
    updateLabels();
    // Shrinking needs an "up" look to shrink and is left out on canvas; it is decided anew at each
    // call, since the children may have changed.
    _useScaleWhenDown =
        !shell::ApplicationConfig::getInstance().isCanvas() && !stateLook(State::Down) && stateLook(State::Up);
    if (_useScaleWhenDown) {
        _scaleWhenDown = PRESSED_SCALE;
    }
    refreshState();
    // If the button is pressed during a rebuild, refreshState() has just started to shrink it
    // again; this jumps to the end instead of replaying the animation.
    _pressTween.finish();
}

void UIButton::setLabel(std::string_view text) {
    _label = text;
    updateLabels();
}

void UIButton::updateLabels() {
    for (const Ref<display::TextField>& field : _labels) {
        if (field && _label) {
            field->setText(*_label);
        }
    }
}

void UIButton::setPosition(float x, float y) {
    _normalPosition = {x, y};
    setX(x);
    setY(y);
}

void UIButton::setScaleWhenDown(float factor) {
    _scaleWhenDown = factor;
    if (state() == State::Down) {
        refreshState();
    }
}

void UIButton::refreshState() {
    // The old tween has to stop first, or it would keep writing its own position and scale over
    // the values restored below.
    std::exchange(_pressTween, {}).kill();
    if (_useScaleWhenDown) {
        setScaleX(normalScale().x);
        setScaleY(normalScale().y);
        setPosition(_normalPosition.x, _normalPosition.y);
    }
    setStateTexture(stateLook(state()));
    setStateLabel(_labels[static_cast<size_t>(state())].get());
    if (_useScaleWhenDown && state() == State::Down) {
        shrink();
    }
}

void UIButton::setStateTexture(DisplayObject* look) {
    showOnly(_looks, look);
}

void UIButton::setStateLabel(display::TextField* field) {
    showOnly(_labels, field);
}

Point UIButton::normalScale() const {
    return templateLayer ? Point{templateLayer->scaleX, templateLayer->scaleY} : Point{1, 1};
}

/// The first term keeps the middle of the bounds still; the second moves the still point to the pivot.
Point UIButton::getDownPos() {
    // With a box from 0 to 100, scale 1, factor 0.9 and normal x 10, the first term gives 5 and
    // the result is 15: the button then spans 15 to 105, and its middle stays at 60. A pivot of 0
    // takes 5 off again, so the left edge stays at 10.
    const Rectangle box = getBounds(this);
    const Point scale = normalScale();
    const float loss = 1 - _scaleWhenDown;
    return {
        (box.width + 2 * box.x) * scale.x * loss / 2 + _normalPosition.x + loss * (_scalePivot.x - 0.5F) * box.width,
        (box.height + 2 * box.y) * scale.y * loss / 2 + _normalPosition.y + loss * (_scalePivot.y - 0.5F) * box.height};
}

void UIButton::shrink() {
    using namespace display;
    const Point position = getDownPos();
    const Point scale = normalScale() * _scaleWhenDown;
    _pressTween =
        tween::to(this, PRESS_SECONDS, {{X, position.x}, {Y, position.y}, {SCALE_X, scale.x}, {SCALE_Y, scale.y}});
}

void UIActiveButton::setActive(bool active) {
    _isActive = active;
    updateStates();
}

void UIActiveButton::updateStates() {
    // Must come before the base call, which ends in setStateTexture() and reads this field there.
    _activeState = refTo(getChildByName("active"));
    UIButton::updateStates();
}

void UIActiveButton::setStateTexture(DisplayObject* look) {
    // The base hides only the looks of the four states, so this one is hidden here. An active
    // button without an "active" child passes null on and shows "up".
    if (_activeState) {
        _activeState->setVisible(false);
    }
    UIButton::setStateTexture(_isActive ? _activeState.get() : look);
}

void UISimpleButton::construct() {
    UIElement::construct();
    initTouch();
}

}  // namespace game::ui
