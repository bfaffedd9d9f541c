#pragma once

#include <string>
#include <string_view>

namespace game::ui {

/// A text with a caret, as keys change it. All of it may be selected: then the next insertion or erasure replaces it,
/// and a move of the caret deselects it. The editor knows nothing of the screen.
class TextEditor {
public:
    /// The limit counts 16-bit units, as the server does: a character beyond U+FFFF takes two, and is never split.
    TextEditor(std::string_view text, int maxChars, bool isSingleLine);

    std::string text() const;
    /// The text with this put in at the caret.
    std::string textWith(std::string_view atCaret) const;

    /// Inserts as much as the limit allows. Control characters are left out, and so are line ends in a single line.
    void insert(std::string_view text);
    void eraseBeforeCaret();
    void eraseAfterCaret();

    void selectAll() { _isSelected = !_characters.empty(); }
    void deselect() { _isSelected = false; }
    bool isSelected() const { return _isSelected; }
    void eraseSelected();

    /// Moves the caret by this many characters, within the text. From a selected text it goes to the end on that side.
    void moveCaret(int by);
    void moveCaretToStart() { moveCaret(-_maxChars); }
    void moveCaretToEnd() { moveCaret(_maxChars); }

private:
    std::u32string _characters;
    size_t _caret = 0;
    bool _isSelected = false;
    int _maxChars;
    bool _isSingleLine;
};

}  // namespace game::ui
