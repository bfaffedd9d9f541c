/*
 * Puts a native input in the place of a text field for the length of an edit, and copies each
 * change back to the field. A tap leads to startInput(), changes pass through
 * textChangeCallback(), and both ways of ending go through endInput(). Whether _txtNativeInput is
 * set is the only record of an edit, and handlers that find it null do nothing.
 */
#include "ui/input/TextInputWrapper.h"

#include "display/tree/TouchEvent.h"
#include "shell/Repository.h"

namespace game::ui {

using display::TouchEvent;

TextInputWrapper::TextInputWrapper(display::TextField* textField, std::string defaultSearchText,
                                   Delegate<void()> inputChangeCallback, int maxChars, bool hideInput)
    : _sceneryTextField(refTo(textField)),
      _defaultSearchText(std::move(defaultSearchText)),
      _inputChangeCallback(std::move(inputChangeCallback)),
      _maxChars(maxChars),
      _hideInput(hideInput) {}

void TextInputWrapper::dispose() {
    deactivate();
    EventDispatcher::dispose();
}

void TextInputWrapper::activate() {
    _sceneryTextField->touchable = true;
    _sceneryTextField->addEventListener(TouchEvent::TOUCH, {this, &TextInputWrapper::onTouch});
}

void TextInputWrapper::deactivate() {
    _sceneryTextField->removeEventListener(TouchEvent::TOUCH, {this, &TextInputWrapper::onTouch});
    endInput();
}

void TextInputWrapper::onTouch(TouchEvent& event) {
    const display::Touch* const touch = event.getTouch(_sceneryTextField.get(), display::TouchPhase::ENDED);
    // A finger that lifts outside the field starts no edit.
    if (touch &&
        _sceneryTextField->getBounds(_sceneryTextField.get()).contains(touch->getLocation(_sceneryTextField.get()))) {
        startInput();
    }
}

void TextInputWrapper::startInput() {
    // A second input would replace the first without taking it off the screen.
    if (focused()) {
        return;
    }
    const std::string& shown = _sceneryTextField->text();
    _txtNativeInput = make<NativeTextInput>(
        _sceneryTextField, TextEditor(shown == _defaultSearchText ? "" : shown, _maxChars, _hideInput), _hideInput,
        NativeTextInput::Handlers{{this, &TextInputWrapper::textChangeCallback},
                                  {this, &TextInputWrapper::nativeInput_completeHandler}});
    _hearingResize = shell::Repository::getInstance()->resizer()->listen(shell::GameResizer::GAME_RESIZE_FINISH,
                                                                         {this, &TextInputWrapper::onGameResize});
    _sceneryTextField->setVisible(false);
    dispatchEventWith(FOCUS_CHANGE);
    // Gives the field the text that the editor accepted, which is empty in place of the default
    // text. If a listener has just ended the edit, this does nothing.
    textChangeCallback();
}

void TextInputWrapper::onGameResize(events::Event& /*event*/) {
    if (focused()) {
        _txtNativeInput->alignToSceneryTextfield();
    }
}

void TextInputWrapper::textChangeCallback() {
    if (focused()) {
        _sceneryTextField->setText(_txtNativeInput->editedText());
        dispatchEventWith(TEXT_CHANGE);
    }
}

void TextInputWrapper::nativeInput_completeHandler() {
    if (focused()) {
        // Ended first, so that listeners and the callback find focused() false and may start a new
        // edit.
        endInput();
        dispatchEventWith(FOCUS_CHANGE);
        _inputChangeCallback();
    }
}

void TextInputWrapper::endInput() {
    // The member is cleared before the input is removed, so a nested or repeated call does
    // nothing. The local reference keeps the input alive until its removal is done.
    if (const Ref<NativeTextInput> input = std::exchange(_txtNativeInput, nullptr)) {
        _hearingResize.release();
        input->removeFromParent(true);
        _sceneryTextField->setVisible(true);
    }
}

}  // namespace game::ui
