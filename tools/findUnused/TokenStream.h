#pragma once

#include <vector>

#include "tools/findUnused/Declaration.h"
#include "tools/findUnused/Token.h"

namespace game::tools {

/// Hands out the tokens of a source, and notes the names among them.
class TokenStream {
public:
    explicit TokenStream(std::string_view source) : _tokens(readTokens(source)) {}

    bool isAtEnd() const { return _next >= _tokens.size(); }
    /// These give a blank beyond the source's begin and end.
    const Token& peek(size_t ahead = 0) const { return at(_next + ahead); }
    const Token& last(size_t before = 0) const { return at(_next - 1 - before); }

    void skip() { ++_next; }
    void take(std::vector<NameUse>& uses);
    /// Takes the sign that comes next and all up to the one that closes it.
    void takeNested(std::string_view open, std::string_view close, std::vector<NameUse>& uses);

private:
    const Token& at(size_t index) const;
    bool isAddressTaken() const;

    std::vector<Token> _tokens;
    size_t _next = 0;
};

}  // namespace game::tools
