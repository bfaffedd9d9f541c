/*
 * Carries a key's codes and the state of the modifier keys to listeners, which can mark the
 * default action as prevented.
 */
#pragma once

#include "display/tree/Event.h"

namespace game::display {

/// Never bubbles; its data is the key code.
class KeyboardEvent : public Event {
public:
    inline static const EventOf<KeyboardEvent> KEY_UP = "keyUp";
    inline static const EventOf<KeyboardEvent> KEY_DOWN = "keyDown";

    // Ctrl comes before Alt here, unlike in the fields; both are bools, so swapped arguments would
    // compile unnoticed. The key code is stored twice, as the event's data and in its own field,
    // so plain Event listeners can read it as well.
    explicit KeyboardEvent(EventOf<KeyboardEvent> type, uint32_t charCode = 0, uint32_t keyCode = 0,
                           uint32_t keyLocation = 0, bool ctrlKey = false, bool altKey = false, bool shiftKey = false)
        : Event(type, false, keyCode),
          _charCode(charCode),
          _keyCode(keyCode),
          _keyLocation(keyLocation),
          _altKey(altKey),
          _ctrlKey(ctrlKey),
          _shiftKey(shiftKey) {}

    uint32_t charCode() const { return _charCode; }
    uint32_t keyCode() const { return _keyCode; }
    uint32_t keyLocation() const { return _keyLocation; }
    bool altKey() const { return _altKey; }
    bool ctrlKey() const { return _ctrlKey; }
    bool shiftKey() const { return _shiftKey; }

    // Nothing takes the mark back, so one listener's call holds for the rest of the dispatch.
    void preventDefault() { _isDefaultPrevented = true; }
    bool isDefaultPrevented() const { return _isDefaultPrevented; }

private:
    uint32_t _charCode;
    uint32_t _keyCode;
    uint32_t _keyLocation;
    bool _altKey;
    bool _ctrlKey;
    bool _shiftKey;
    bool _isDefaultPrevented = false;
};

}  // namespace game::display
