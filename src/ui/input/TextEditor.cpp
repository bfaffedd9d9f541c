/*
 * Edits a text as whole Unicode characters, decoding UTF-8 on the way in and encoding it on the
 * way out. The caret is an index between 0 and the length, kept there by each method that moves it
 * or changes the text. Insertion and erasure deal with the selection first.
 */
#include "ui/input/TextEditor.h"

#include <algorithm>
#include <utility>

#include "platform/base/Utf8.h"

namespace game::ui {

namespace {

int unitsOf(char32_t character) {
    return character > 0xFFFF ? 2 : 1;
}

}  // namespace

TextEditor::TextEditor(std::string_view text, int maxChars, bool isSingleLine)
    : _maxChars(maxChars), _isSingleLine(isSingleLine) {
    // Goes through the same filter and limit as later input, and leaves the caret after the last
    // character.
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
    std::u32string inserted = utf8::decode(text);
    std::erase_if(inserted,
                  [this](char32_t character) { return character < U' ' && (character != U'\n' || _isSingleLine); });
    // Input that the filter empties leaves the selected text alone.
    if (!inserted.empty()) {
        eraseSelected();
    }
    // With a limit of 5 and "abc" in place, 2 units are left: one character beyond U+FFFF, or two
    // others.
    int room = _maxChars;
    for (const char32_t character : _characters) {
        room -= unitsOf(character);
    }
    for (const char32_t character : inserted) {
        room -= unitsOf(character);
        if (room < 0) {
            // Stops at the first character that does not fit, even if a later one would.
            return;
        }
        _characters.insert(_caret++, 1, character);
    }
}

void TextEditor::eraseSelected() {
    if (std::exchange(_isSelected, false)) {
        _characters.clear();
        _caret = 0;
    }
}

void TextEditor::eraseBeforeCaret() {
    if (_isSelected) {
        eraseSelected();
    } else if (_caret > 0) {
        _characters.erase(--_caret, 1);
    }
}

void TextEditor::eraseAfterCaret() {
    if (_isSelected) {
        eraseSelected();
    } else {
        // At the end of the text this erases nothing, as the length is a valid position.
        _characters.erase(_caret, 1);
    }
}

void TextEditor::moveCaret(int by) {
    if (by != 0 && std::exchange(_isSelected, false)) {
        _caret = by < 0 ? 0 : _characters.size();
        return;
    }
    // Signed, so that a move of -5 from 2 gives -3 and is clamped to 0 instead of wrapping round.
    const std::ptrdiff_t moved = static_cast<std::ptrdiff_t>(_caret) + by;
    _caret = static_cast<size_t>(std::clamp<std::ptrdiff_t>(moved, 0, std::ssize(_characters)));
}

}  // namespace game::ui
