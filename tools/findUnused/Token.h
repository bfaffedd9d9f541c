// C++ sources as a sequence of words and signs.
#pragma once

#include <string_view>
#include <vector>

namespace game::tools {

struct Token {
    std::string_view text;
    int line = 0;

    bool isName() const;
    bool is(std::string_view other) const { return text == other; }
};

/// Leaves out comments, literals and preprocessor directives. The texts point into the source.
std::vector<Token> readTokens(std::string_view source);

}  // namespace game::tools
