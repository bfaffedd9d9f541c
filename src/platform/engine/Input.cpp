/*
 * Collects input events into a state that can be read for one frame. The mouse and touch setters
 * apply an event at once or, when it would hide a press or release of the same frame, queue it.
 * endFrame() clears what lasted one frame and then replays the queue through the same setters,
 * which may queue again.
 */
#include "platform/engine/Input.h"

#include <algorithm>
#include <utility>

namespace game::engine {

namespace {

// Key values are bit positions in a 32-bit mask, so they must stay below 32.
uint32_t bit(Key key) {
    return uint32_t{1} << static_cast<int>(key);
}

bool isOver(const TouchRecord& touch) {
    return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
}

}  // namespace

bool Input::wentDown(Key key) const {
    return _keysPressed & bit(key);
}

bool Input::wentUp(Key key) const {
    return _keysReleased & bit(key);
}

bool Input::isDown(Key key) const {
    return _keysDown & bit(key);
}

bool Input::wasStruck(Key key) const {
    return _keysStruck & bit(key);
}

void Input::startTextInput(const Bounds& field) {
    _textField = field;
}

void Input::stopTextInput() {
    _textField.reset();
    _composed.clear();
}

void Input::setMouse(Vec2 position, bool down) {
    if (_isMouseSettled) {
        _later.push_back([this, position, down] { setMouse(position, down); });
        return;
    }
    _mouseMoved = _mouseMoved || position != _mouse;
    _mouse = position;
    _isMouseSettled = down != _mouseDown;
    // A drag that ends here shows its last position with the button still down. The mouse counts
    // as settled by now, so later events queue behind the release.
    if (!down && _mouseDown && _mouseMoved) {
        _later.push_back([this, position] { setMouse(position, false); });
        return;
    }
    _mouseDown = down;
}

void Input::setTouch(const TouchRecord& touch) {
    const auto known = std::ranges::find(_touches, touch.id, &TouchRecord::id);
    if (known == _touches.end()) {
        if (!isOver(touch)) {
            _touches.push_back(touch);
            _touches.back().phase = TouchPhase::Began;
        }
        return;
    }
    const bool isSettled = std::ranges::find(_settledTouches, touch.id) != _settledTouches.end();
    if (isSettled || known->phase == TouchPhase::Began || isOver(*known)) {
        _later.push_back([this, touch] { setTouch(touch); });
        return;
    }
    const bool hasMoved = known->phase == TouchPhase::Moved || touch.position != known->position;
    *known = touch;
    // Reports the final movement first. The replayed release has the same position and finds the
    // phase reset to Stationary, so it passes as an end.
    if (isOver(touch) && hasMoved) {
        known->phase = TouchPhase::Moved;
        _settledTouches.push_back(touch.id);
        _later.push_back([this, touch] { setTouch(touch); });
    }
}

void Input::press(Key key) {
    // A press while the key is down is an auto-repeat: struck, but not newly pressed.
    if (!isDown(key)) {
        _keysPressed |= bit(key);
    }
    _keysStruck |= bit(key);
    _keysDown |= bit(key);
}

void Input::release(Key key) {
    if (isDown(key)) {
        _keysReleased |= bit(key);
    }
    _keysDown &= ~bit(key);
}

void Input::turnWheel(int steps) {
    _wheel += steps;
}

void Input::type(std::string_view text) {
    if (_textField) {
        _typed += text;
        _composed.clear();
    }
}

void Input::compose(std::string_view text) {
    if (_textField) {
        _composed = text;
    }
}

void Input::setForeground(bool foreground) {
    _paused = _paused || (_foreground && !foreground);
    _foreground = foreground;
}

void Input::endFrame() {
    std::erase_if(_touches, isOver);
    for (TouchRecord& touch : _touches) {
        touch.phase = TouchPhase::Stationary;
    }
    _settledTouches.clear();
    _isMouseSettled = false;
    _mouseMoved = false;
    _wheel = 0;
    _keysPressed = 0;
    _keysStruck = 0;
    _keysReleased = 0;
    _typed.clear();
    _paused = false;
    _closing = false;

    // Runs after the clearing, so the changes count for the new frame. Emptying the queue first
    // lets them defer again without altering the list being walked.
    for (const std::function<void()>& change : std::exchange(_later, {})) {
        change();
    }
}

}  // namespace game::engine
