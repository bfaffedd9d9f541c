#pragma once

#include <string>

#include "platform/events/Event.h"
#include "ui/input/NativeTextInput.h"

namespace game::ui {

/// Lets the player type into a text field. After activate(), a tap on the field starts an edit; the field is hidden
/// meanwhile, and always has the text as it is typed.
class TextInputWrapper : public display::EventDispatcher {
public:
    inline static const display::EventType TEXT_CHANGE = "textChange";
    inline static const display::EventType FOCUS_CHANGE = "onFocusChange";

    /// A field that shows the default text is edited from an empty one. The callback hears when an edit has ended. With
    /// hideInput the text is a single line, which Return ends.
    TextInputWrapper(display::TextField* textField, std::string defaultSearchText,
                     Delegate<void()> inputChangeCallback = {}, int maxChars = 999, bool hideInput = false);
    ~TextInputWrapper() override { endInput(); }
    void dispose() override;

    void activate();
    /// Also ends an edit, without an event or the callback.
    void deactivate();

    void startInput();
    bool focused() const { return _txtNativeInput != nullptr; }

private:
    void onTouch(display::TouchEvent& event);
    void onGameResize(events::Event& event);
    void textChangeCallback();
    void nativeInput_completeHandler();
    void endInput();

    Ref<display::TextField> _sceneryTextField;
    std::string _defaultSearchText;
    Delegate<void()> _inputChangeCallback;
    int _maxChars;
    bool _hideInput;
    Ref<NativeTextInput> _txtNativeInput;  // during an edit
    Hold _hearingResize;
};

}  // namespace game::ui
