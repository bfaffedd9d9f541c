#pragma once

#include <optional>
#include <string>

#include "display/text/TextField.h"
#include "platform/tween/Tween.h"

namespace game::ui {

/// What the text layers of templates become: a text field that can type its text letter by letter.
class UITextField : public display::TextField {
public:
    using TextField::TextField;
    void dispose() override;

    /// Empties the field, then shows so many characters every `delay` seconds, each with the sound if one is named.
    void animateShowText(std::string_view text, int charsPerCall, double delay, double delayStart = 0,
                         std::string sound = {});
    bool isShowingText() const { return !_rest.empty(); }
    /// Shows the rest of the text at once.
    void finishShowText();

    /// Remembers the box, whose middle updateTextWidth() keeps in place.
    void initRealSise() { _realSize = Rectangle{x(), y(), width(), height()}; }
    void updateTextWidth(float value);

private:
    void nextWord();

    std::optional<Rectangle> _realSize;
    std::string _rest;  // what is still to be typed
    int _charsPerCall = 1;
    double _delay = 0;
    std::string _sound;
    tween::Tween _nextStep;
};

}  // namespace game::ui
