/*
 * Types a text by moving characters from _rest to the shown text, where each step schedules the
 * next until _rest is empty. The pending step is kept in _nextStep, so that a new text, an early
 * finish or disposal can cancel it.
 */
#include "ui/elements/UITextField.h"

#include <algorithm>

#include "platform/base/Utf8.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Cc.h"
#include "services/sound/SoundManager.h"

namespace game::ui {

void UITextField::dispose() {
    _nextStep.kill();
    TextField::dispose();
}

void UITextField::animateShowText(std::string_view text, int charsPerCall, double delay, double delayStart,
                                  std::string sound) {
    _nextStep.kill();
    _rest = text;
    // With zero characters a step, _rest would never shrink and the steps would never end.
    _charsPerCall = std::max(charsPerCall, 1);
    _delay = delay;
    _sound = std::move(sound);
    setText("");
    _nextStep = tween::Delayed::call(delayStart, this, &UITextField::nextWord);
}

void UITextField::nextWord() {
    services::SoundManager* const sounds = _sound.empty() ? nullptr : services::SoundManager::getInstance();
    std::string_view rest = _rest;
    for (int i = 0; i < _charsPerCall && !rest.empty(); ++i) {
        if (sounds) {
            sounds->playSound(_sound);
        }
        // Advances by whole UTF-8 characters, so no letter is cut in two. The size difference
        // below is in bytes: one "é" moves two.
        utf8::takeCharacter(rest);
    }
    const size_t typed = _rest.size() - rest.size();
    setText(text() + _rest.substr(0, typed));
    _rest.erase(0, typed);
    if (isShowingText()) {
        _nextStep = tween::Delayed::call(_delay, this, &UITextField::nextWord);
    }
}

void UITextField::finishShowText() {
    _nextStep.kill();
    setText(text() + std::exchange(_rest, {}));
}

void UITextField::updateTextWidth(float value) {
    if (!_realSize) {
        Cc::error("UITextField real sise not inited!!!");
        return;
    }
    setWidth(value);
    // Works from the remembered box, so repeated calls don't add up. For x 100 and width 50, a
    // value of 80 gives x 85, and the middle stays at 125.
    setX(_realSize->x - (value - _realSize->width) / 2);
}

}  // namespace game::ui
