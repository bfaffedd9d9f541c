/*
 * Splits the raw text of an error into a type and details, according to the shape of the text. The
 * constructor tries the shapes in a fixed order and stops at the first that fits. Details stay
 * empty where a shape offers none.
 */
#include "player/analytics/session/AmplitudeErrorParams.h"

#include <algorithm>

namespace game::player {

namespace {

// Without the mark, find() gives npos and substr() keeps the whole text.
std::string_view textBefore(std::string_view text, std::string_view mark) {
    return text.substr(0, text.find(mark));
}

/// The text between the first mark and the next one, or the end; empty without a mark.
std::string_view secondPiece(std::string_view text, std::string_view mark) {
    const size_t first = text.find(mark);
    return first == std::string_view::npos ? "" : textBefore(text.substr(first + mark.size()), mark);
}

// A text of blanks alone comes out empty: the prefix takes all of it, and then npos + 1 is 0.
std::string_view withoutOuterBlanks(std::string_view text) {
    constexpr std::string_view BLANKS = " \t\r\n";
    text.remove_prefix(std::min(text.find_first_not_of(BLANKS), text.size()));
    return text.substr(0, text.find_last_not_of(BLANKS) + 1);
}

/// Writes "X" for the number of a level and "Y" for a long number, such as an id or a time.
std::string withoutVaryingNumbers(std::string_view text) {
    constexpr size_t shortestId = 10;
    constexpr size_t longestId = 20;
    std::string result;
    while (!text.empty()) {
        const size_t digits = std::min(text.find_first_not_of("0123456789"), text.size());
        // The look-back is at what has been written so far: "level 12 of 1234567890" becomes
        // "level X of Y".
        if (digits > 0 && result.ends_with("level ")) {
            result += 'X';
            text.remove_prefix(digits);
        } else if (digits >= shortestId) {
            result += 'Y';
            // One "Y" covers at most 20 digits, so a run of 25 gives "Y" and then its last five
            // digits.
            text.remove_prefix(std::min(digits, longestId));
        } else {
            result += text.front();
            text.remove_prefix(1);
        }
    }
    return result;
}

}  // namespace

AmplitudeErrorParams::AmplitudeErrorParams(std::string_view message) {
    if (message.find("=>") != std::string_view::npos) {
        type = textBefore(withoutOuterBlanks(textBefore(message, "=>")), "#");
        details = withoutVaryingNumbers(withoutOuterBlanks(secondPiece(message, "=>")));
        return;
    }
    if (message.starts_with("[Exception... \"")) {
        type = secondPiece(message, "\"");
        return;
    }
    const size_t lineEnd = message.find_first_of("\r\n");
    // A message that begins with a line break is kept whole, since its first line would be empty.
    std::string_view line = lineEnd == 0 ? message : message.substr(0, lineEnd);
    if (line.find("stackTrace:") != std::string_view::npos) {
        line = secondPiece(line, "stackTrace:");
    }
    if (line.find(':') == std::string_view::npos) {
        type = line;
        return;
    }
    type = withoutOuterBlanks(textBefore(line, ":"));
    // Text after a second colon is dropped: "TypeError: x is null: at f" gives "TypeError" and "x
    // is null".
    const std::string_view rest = withoutOuterBlanks(secondPiece(line, ":"));
    details = rest.ends_with('{') ? withoutOuterBlanks(rest.substr(0, rest.size() - 1)) : rest;
}

}  // namespace game::player
