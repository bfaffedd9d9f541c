/*
 * Splits the text after a command's name into words, reads them as numbers and checks them against
 * a usage line, which is split by the same class.
 */
#include "devtools/Command.h"

#include <charconv>
#include <cmath>

#include "platform/base/Numbers.h"

namespace game::devtools {

// Two blanks in a row enclose an empty word, which counts as missing but keeps its number: "a  b"
// gives "a", "" and "b". An empty text gives one empty word.
Arguments::Arguments(std::string text) : _text(std::move(text)) {
    size_t start = 0;
    for (size_t blank = 0; (blank = _text.find(' ', start)) != std::string::npos; start = blank + 1) {
        _words.push_back(_text.substr(start, blank - start));
    }
    _words.push_back(_text.substr(start));
}

int Arguments::integer(size_t position, int fallback) const {
    return has(position) ? parseInt(word(position)) : fallback;
}

double Arguments::number(size_t position, double fallback) const {
    return has(position) ? parseNumber(word(position)).value_or(0) : fallback;
}

bool Arguments::isNumber(size_t position) const {
    const std::string text = word(position);
    float value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // The whole word must be used up, so "12x" fails; "inf" is parsed, but is not finite.
    return error == std::errc() && end == text.data() + text.size() && std::isfinite(value);
}

bool Arguments::fit(std::string_view usage) const {
    const Arguments entries{std::string(usage)};
    for (size_t position = 1; position <= entries.count(); ++position) {
        const std::string entry = entries.word(position);
        // The # follows the opening bracket, hence index 1. Surplus words are not checked.
        const bool wantsNumber = entry.find('#') == 1;
        if (has(position) ? wantsNumber && !isNumber(position) : entry.starts_with('<')) {
            return false;
        }
    }
    return true;
}

}  // namespace game::devtools
