/*
 * Walks over the tokens one by one and notes the names, judging by their neighbours alone whether
 * each is called.
 */
#include "tools/findUnused/TokenStream.h"

namespace game::tools {

const Token& TokenStream::at(size_t index) const {
    static const Token BLANK{" "};
    // An index before the begin wraps around to a huge one and gives the blank too. Its text isn't
    // empty because isName() reads the first sign.
    return index < _tokens.size() ? _tokens[index] : BLANK;
}

void TokenStream::take(std::vector<NameUse>& uses) {
    const Token& token = peek();
    if (token.isName()) {
        const bool isNamed = last().is("::") || isAddressTaken();
        uses.push_back({token.text, isNamed || peek(1).is("(") || peek(1).is("<")});
    }
    skip();
}

void TokenStream::takeNested(std::string_view open, std::string_view close, std::vector<NameUse>& uses) {
    int depth = 0;
    // The depth is 0 until the opening sign is counted: "(a(b))" goes 1, 1, 2, 2, 1, 0.
    do {
        depth += peek().is(open) ? 1 : peek().is(close) ? -1 : 0;
        take(uses);
    } while (depth > 0 && !isAtEnd());
}

/// Tells "whenClicked(button, &goBack)" from a reference such as "Shop& shop".
bool TokenStream::isAddressTaken() const {
    return last().is("&") && !last(1).isName() && !last(1).is(">");
}

}  // namespace game::tools
