/*
 * Cuts C++ source text into names, numbers and signs by taking one piece after another off its
 * front. Each round first measures what is to be left out, and measures a token only where that is
 * nothing. Both measures need a source that isn't empty, and one of them gives at least 1, so the
 * loop moves on.
 */
#include "tools/findUnused/Token.h"

#include <algorithm>
#include <cctype>
#include <string>

namespace game::tools {

namespace {

bool isWordSign(char sign) {
    return std::isalnum(static_cast<unsigned char>(sign)) != 0 || sign == '_';
}

/// The end of the quoted text that begins with this source.
size_t endOfQuoted(std::string_view source) {
    // Starts behind the opening quote. A backslash skips the sign after it, so the inner quote of
    // "a\"b" doesn't end the text.
    for (size_t at = 1; at < source.size(); ++at) {
        if (source[at] == source.front()) {
            return at + 1;
        }
        at += source[at] == '\\' ? 1 : 0;
    }
    return source.size();
}

/// The end of a raw string, which begins with R"MARK( and ends with )MARK".
size_t endOfRawString(std::string_view source) {
    const size_t open = source.find('(');
    // For R"X(a)X" the end mark is found at 5 and is 3 long, so the length is 8.
    const std::string close = ")" + std::string(source.substr(2, open - 2)) + "\"";
    return std::min(source.size(), source.find(close, open) + close.size());
}

/// The length of a comment, literal, directive or space at the source's begin; 0 where a token stands.
size_t lengthOfRest(std::string_view source) {
    if (source.starts_with("//") || source.front() == '#') {
        return std::min(source.size(), source.find('\n'));
    }
    if (source.starts_with("/*")) {
        return source.find("*/") + 2;
    }
    if (source.starts_with("R\"")) {
        return endOfRawString(source);
    }
    if (source.front() == '"' || source.front() == '\'') {
        return endOfQuoted(source);
    }
    return std::isspace(static_cast<unsigned char>(source.front())) != 0 ? 1 : 0;
}

size_t lengthOfToken(std::string_view source) {
    if (!isWordSign(source.front())) {
        // The > of an arrow must not look like a closing bracket. Other signs stand alone, so >>
        // gives two tokens.
        return source.starts_with("::") || source.starts_with("->") ? 2 : 1;
    }
    const bool isNumber = std::isdigit(static_cast<unsigned char>(source.front())) != 0;
    // A number keeps its separators and dots: 1'000.5F is one token.
    const auto isInside = [&](char sign) { return isWordSign(sign) || (isNumber && (sign == '\'' || sign == '.')); };
    return static_cast<size_t>(std::ranges::find_if_not(source, isInside) - source.begin());
}

}  // namespace

bool Token::isName() const {
    return isWordSign(text.front()) && std::isdigit(static_cast<unsigned char>(text.front())) == 0;
}

std::vector<Token> readTokens(std::string_view source) {
    std::vector<Token> tokens;
    int line = 1;
    while (!source.empty()) {
        const size_t rest = lengthOfRest(source);
        const size_t length = rest > 0 ? rest : lengthOfToken(source);
        if (rest == 0) {
            tokens.push_back({source.substr(0, length), line});
        }
        // Counted after the token is stored, so that it has the line on which it begins.
        line += static_cast<int>(std::ranges::count(source.substr(0, length), '\n'));
        source.remove_prefix(length);
    }
    return tokens;
}

}  // namespace game::tools
