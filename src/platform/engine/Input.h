// Touch, mouse and keyboard input since the last frame.
#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "platform/engine/Transform.h"

namespace game::engine {

enum class TouchPhase { Began, Moved, Stationary, Ended, Canceled };

/// A finger on the screen, reported in every frame while it is there, and once as ended.
struct TouchRecord {
    int id = 0;
    Vec2 position;  ///< pixels from the bottom-left corner
    TouchPhase phase = TouchPhase::Began;
    float pressure = 1;
};

enum class Key {
    Escape,
    Return,
    Backspace,
    Tab,
    Space,
    Left,
    Right,
    Up,
    Down,
    Home,
    End,
    Delete,
    Shift,
    Ctrl,
    Alt,
    SelectAll,  ///< Ctrl+A
    Copy,       ///< Ctrl+C
    Cut,        ///< Ctrl+X
    Paste,      ///< Ctrl+V, which also types the text, while a text field asks for it
    Other
};

class Input {
public:
    const std::vector<TouchRecord>& touches() const { return _touches; }

    Vec2 mousePosition() const { return _mouse; }  ///< pixels from the bottom-left corner
    bool isMouseDown() const { return _mouseDown; }
    int wheelSteps() const { return _wheel; }  ///< wheel steps in this frame, positive away from the player

    bool wentDown(Key key) const;
    bool wentUp(Key key) const;
    bool isDown(Key key) const;
    /// Whether the key went down or auto-repeated in this frame, as needed to move a caret.
    bool wasStruck(Key key) const;

    /// Text typed in this frame, while a text field asks for it.
    const std::string& typedText() const { return _typed; }
    /// The input method's uncommitted text; to be drawn at the caret, not part of the text yet.
    const std::string& composedText() const { return _composed; }
    /// Call when a text field gets the focus, with its bounds in pixels from the bottom-left corner.
    void startTextInput(const Bounds& field);
    void stopTextInput();
    const std::optional<Bounds>& textField() const { return _textField; }

    bool isForeground() const { return _foreground; }
    /// False also while the player uses another window.
    bool isInFront() const { return _foreground && _focused; }
    /// Whether the program left the foreground in this frame, even if it has come back since.
    bool paused() const { return _paused; }

    /// The window's close button was pressed in this frame. The program ends after the frame, unless somebody has
    /// called stayOpen() to ask the player first.
    bool isClosing() const { return _closing; }
    void stayOpen() { _closing = false; }

    /// Setters through which the window or a test feeds input. Call them between frames. A frame sees each press and
    /// release where it happened: whatever that finger or the mouse does next is deferred to the next frame. So is a
    /// release after a movement in the same frame, because listeners follow a drag by its movements.
    void setMouse(Vec2 position, bool down);
    void setTouch(const TouchRecord& touch);
    void press(Key key);
    void release(Key key);
    void turnWheel(int steps);
    void type(std::string_view text);
    void compose(std::string_view text);
    void setForeground(bool foreground);
    void setFocused(bool focused) { _focused = focused; }
    void close() { _closing = true; }

    /// Clears the per-frame state (presses, typed text, wheel steps) and removes ended touches.
    void endFrame();

private:
    std::vector<TouchRecord> _touches;
    std::vector<int> _settledTouches;  // whose release is deferred
    Vec2 _mouse;
    bool _mouseDown = false;
    bool _mouseMoved = false;      // in this frame
    bool _isMouseSettled = false;  // this frame has a press or a release, or the next one has
    int _wheel = 0;
    uint32_t _keysDown = 0;
    uint32_t _keysPressed = 0;
    uint32_t _keysStruck = 0;
    uint32_t _keysReleased = 0;
    std::string _typed;
    std::string _composed;
    std::optional<Bounds> _textField;
    bool _foreground = true;
    bool _focused = true;
    bool _paused = false;
    bool _closing = false;
    std::vector<std::function<void()>> _later;
};

}  // namespace game::engine
