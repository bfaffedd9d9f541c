#include "ui/input/TextEditor.h"

#include <algorithm>

#include "platform/base/Utf8.h"

namespace game::ui {

namespace {

int unitsOf(char32_t character) {
    return character > 0xFFFF ? 2 : 1;
}

}  // namespace

TextEditor::TextEditor(std::string_view text, int maxChars, bool isSingleLine)
    : _maxChars(maxChars), _isSingleLine(isSingleLine) {
    insert(text);
}

std::string TextEditor::text() const {
    return utf8::encode(_characters);
}

std::string TextEditor::textWith(std::string_view atCaret) const {
    const std::u32string_view all = _characters;
    return utf8::encode(all.substr(0, _caret)).append(atCaret) + utf8::encode(all.substr(_caret));
}

void TextEditor::insert(std::string_view text) {
    int room = _maxChars;
    for (const char32_t character : _characters) {
        room -= unitsOf(character);
    }
    for (const char32_t character : utf8::decode(text)) {
        if (character < U' ' && (character != U'\n' || _isSingleLine)) {
            continue;
        }
        room -= unitsOf(character);
        if (room < 0) {
            return;
        }
        _characters.insert(_caret++, 1, character);
    }
}

void TextEditor::eraseBeforeCaret() {
    if (_caret > 0) {
        _characters.erase(--_caret, 1);
    }
}

void TextEditor::moveCaret(int by) {
    _caret = static_cast<size_t>(
        std::clamp<std::ptrdiff_t>(static_cast<std::ptrdiff_t>(_caret) + by, 0, std::ssize(_characters)));
}

}  // namespace game::ui
