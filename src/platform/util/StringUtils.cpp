/*
 * Fills, replaces, measures and pads text held as UTF-8. Sums and lengths go through forEachUnit,
 * which counts in UTF-16 units, while placeholders are sought byte by byte; that works because '$'
 * and digits never occur inside a multi-byte character.
 */
#include "platform/util/StringUtils.h"

#include "platform/base/Utf8.h"

namespace game {

namespace {

constexpr char32_t BEYOND_ONE_UNIT = 0x10000;

bool isDigit(char letter) {
    return letter >= '0' && letter <= '9';
}

/// Calls the function with each UTF-16 unit of the text. Characters from 0x10000 on have two units.
template <class Function>
void forEachUnit(std::string_view text, const Function& function) {
    while (!text.empty()) {
        const char32_t character = utf8::takeCharacter(text);
        if (character < BEYOND_ONE_UNIT) {
            function(character);
            continue;
        }
        // A surrogate pair: 0x1F600 less 0x10000 is 0xF600, whose upper bits give 0xD83D and lower
        // ten 0xDE00.
        function(0xD800 + ((character - BEYOND_ONE_UNIT) >> 10));
        function(0xDC00 + ((character - BEYOND_ONE_UNIT) & 0x3FF));
    }
}

}  // namespace

std::string StringUtils::format(std::string_view text, const std::vector<std::string>& params) {
    std::string filled;
    size_t next = 0;
    for (size_t at = 0; at < text.size(); ++at) {
        // The size is tested before the next letter is read, so a '$' at the end is copied as it
        // stands.
        if (text[at] != '$' || at + 1 == text.size() || !isDigit(text[at + 1])) {
            filled += text[at];
            continue;
        }
        ++at;
        if (next < params.size()) {
            filled += params[next++];
        }
    }
    return filled;
}

int StringUtils::idFromString(std::string_view text) {
    // Unsigned, so that a very long text wraps around instead of overflowing.
    uint32_t sum = 0;
    forEachUnit(text, [&sum](char32_t unit) { sum += unit; });
    return static_cast<int>(sum);
}

std::string StringUtils::replaceAll(std::string text, std::string_view from, std::string_view to) {
    // Continues behind the inserted text, so replacing "a" by "aa" ends. An empty `from` would
    // match everywhere and changes nothing.
    for (size_t at = 0; !from.empty() && (at = text.find(from, at)) != std::string::npos; at += to.size()) {
        text.replace(at, from.size(), to);
    }
    return text;
}

std::string StringUtils::addSpacesTillLength(std::string_view text, int minLength) {
    int length = 0;
    forEachUnit(text, [&length](char32_t) { ++length; });
    return std::string(text).append(static_cast<size_t>(std::max(minLength - length, 0)), ' ');
}

}  // namespace game
