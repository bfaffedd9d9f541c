/*
 * Finds the declarations in C++ source, each with the names it uses, without building a full
 * syntax tree. readScope() makes one Statement after another until the closing brace, and a
 * Statement calls readScope() again for the inside of a namespace or class. They share one token
 * stream and one result list, so each has to leave the stream exactly behind what it has read. The
 * name of a declaration is recognized late, by the token that follows it, so names are first
 * collected as uses and taken back once they prove to be the declared one.
 */
#include "tools/findUnused/Declaration.h"

#include <algorithm>
#include <cstddef>

#include "tools/findUnused/TokenStream.h"

namespace game::tools {

namespace {

bool isOneOf(const Token& token, std::initializer_list<std::string_view> words) {
    return std::ranges::find(words, token.text) != words.end();
}

bool beginsType(const Token& token) {
    return isOneOf(token, {"class", "struct", "union", "enum", "namespace"});
}

/// Words that parentheses may follow although they name no function.
bool isSpecifier(const Token& token) {
    // Without this, "explicit(true) Widget(int)" would be taken for a function called explicit.
    return isOneOf(token, {"noexcept", "decltype", "alignas", "explicit", "requires"});
}

void readScope(TokenStream& tokens, std::string_view className, std::vector<Declaration>& found);

/// Reads one declaration outside of function bodies.
class Statement {
public:
    Statement(TokenStream& tokens, std::string_view className, std::vector<Declaration>& found)
        : _tokens(tokens), _found(found), _scope(className) {
        _declaration.className = className;
    }

    void read() {
        // Leaves the brace that closes the surrounding scope to readScope().
        while (!_isDone && !_tokens.isAtEnd() && !_tokens.peek().is("}")) {
            readPart();
        }
        if (isNamed()) {
            // Added only when complete, so the members of a class come before the class itself.
            _found.push_back(std::move(_declaration));
        }
    }

private:
    std::vector<NameUse>& uses() { return _declaration.uses; }
    bool isNamed() const { return !_declaration.name.empty(); }

    void readPart() {
        const Token& token = _tokens.peek();
        // The order of the cases counts: "operator" has to come before "<" and "(", which may be
        // part of an operator's name. Each case must move the stream on, or read() would never
        // end.
        if (declaresNothing()) {
            skipStatement();
        } else if (token.is(";")) {
            end();
        } else if (token.is("operator")) {
            readOperator();
        } else if (token.is("<") && !isNamed()) {
            _tokens.takeNested("<", ">", uses());
        } else if (token.is("(")) {
            readParentheses();
        } else if (token.is("[")) {
            nameVariable();
            _tokens.takeNested("[", "]", uses());
        } else if (token.is("=")) {
            readInitialValue();
        } else if (token.is("{")) {
            readBraces();
        } else if (token.is(":")) {
            readColon();
        } else if (beginsType(token) && !isNamed()) {
            readTypeName();
        } else {
            readWord();
        }
    }

    bool declaresNothing() const {
        // "using A = B" does declare a name and is read on. A friend function isn't skipped
        // either, as its body may stand right there.
        return (_tokens.peek().is("friend") && beginsType(_tokens.peek(1))) ||
               (_tokens.peek().is("using") && !_tokens.peek(2).is("="));
    }

    void skipStatement() {
        while (!_tokens.isAtEnd() && !_tokens.peek().is(";")) {
            _tokens.skip();
        }
        _tokens.skip();
        _isDone = true;
    }

    void end() {
        // In "class A;" the last word is the type, not a variable, so the statement stays unnamed
        // and is dropped.
        if (_type.empty()) {
            nameVariable();
        }
        _tokens.skip();
        _isDone = true;
    }

    /// What stands before "::" in front of the name only tells where it belongs.
    void readWord() {
        // In "void Foo::bar()" the word Foo is skipped, so it is no use, and at "::" it becomes
        // the qualifier. Then bar follows as an ordinary word until the parenthesis shows that it
        // is the name.
        if (_tokens.peek().is("::")) {
            _qualifier = _word;
        } else {
            _word = _tokens.peek().text;
        }
        if (!isNamed() && _tokens.peek(1).is("::")) {
            _tokens.skip();
        } else {
            _tokens.take(uses());
        }
    }

    void name(const Token& token, bool isFunction) {
        _declaration.name = token.text;
        _declaration.line = token.line;
        _declaration.isFunction = isFunction;
        // readWord() has already noted the name as a use; left there, the declaration would seem
        // to use itself.
        if (!uses().empty() && uses().back().name == token.text) {
            uses().pop_back();
        }
    }

    void nameLastWord(bool isFunction) {
        // The qualifier may also come from a type, as std in "std::string x", so it counts only if
        // "::" stands directly before the name.
        if (_tokens.last(1).is("::")) {
            _declaration.className = _qualifier;
        }
        name(_tokens.last(), isFunction);
    }

    void nameVariable() {
        if (!isNamed() && _tokens.last().isName()) {
            nameLastWord(false);
        }
    }

    /// The parameters begin with the last parenthesis of "operator()(".
    void readOperator() {
        // Operators all get the name "operator", whichever they are.
        name(_tokens.peek(), true);
        do {
            _tokens.skip();
        } while (!_tokens.peek().is("(") || _tokens.peek(2).is("("));
    }

    void readParentheses() {
        if (!isNamed() && _tokens.peek(1).is("*")) {
            name(_tokens.peek(2), false);  // a pointer to a function
        } else if (!isNamed() && _tokens.last().isName() && !isSpecifier(_tokens.last())) {
            nameLastWord(true);
        }
        _tokens.takeNested("(", ")", uses());
    }

    /// There are no local variables here, so any name may be that of a function.
    void readInitialValue() {
        // Must come first: it needs the token before "=", and it may remove a use, which would
        // make the position taken next wrong.
        nameVariable();
        const auto before = static_cast<std::ptrdiff_t>(uses().size());
        while (!_tokens.isAtEnd() && !_tokens.peek().is(";")) {
            if (_tokens.peek().is("{")) {
                // Takes braces as a whole, since a semicolon inside a lambda would otherwise end
                // the value too early.
                _tokens.takeNested("{", "}", uses());
            } else {
                _tokens.take(uses());
            }
        }
        // Marks only the uses in the value; those before it, such as the variable's type, stay as
        // they are.
        std::for_each(uses().begin() + before, uses().end(), [](NameUse& use) { use.isCall = true; });
    }

    /// Behind "public", before the base classes or before the first values of a constructor.
    void readColon() {
        // An access label ends here, so that the next member begins as a statement of its own. In
        // "class A : public B" the token before the colon is A, and reading goes on.
        _isDone = !isNamed() && isOneOf(_tokens.last(), {"public", "protected", "private"});
        _isConstructor = _declaration.isFunction;
        _tokens.skip();
    }

    void readTypeName() {
        // Keeps the first keyword only, so "enum class" counts as enum and its values aren't read
        // as members.
        _type = _tokens.peek().text;
        while (beginsType(_tokens.peek())) {
            _tokens.skip();
        }
        skipAttributes();
        // Only looked at, not taken: readWord() still notes it as a use, which readType() removes
        // again.
        _typeName = _tokens.peek();
    }

    void skipAttributes() {
        if (_tokens.peek().is("[")) {
            _tokens.takeNested("[", "]", uses());
        } else if (_tokens.peek().is("alignas")) {
            _tokens.skip();
            _tokens.takeNested("(", ")", uses());
        }
    }

    void readBraces() {
        if (_type == "namespace") {
            _tokens.skip();
            // Passes on the scope it was given, so a namespace is never taken for a class. No
            // semicolon has to follow, hence the statement is done.
            readScope(_tokens, _scope, _found);
            // The statement may have begun with a type keyword and still be a function, as in
            // "struct A make() {", whose braces hold a body.
            _isDone = true;
        } else if (!_type.empty() && !_declaration.isFunction) {
            readType();
        } else {
            readBody();
        }
    }

    void readType() {
        // In "class A : public B" this removes A and keeps B, so a base class counts as used.
        std::erase_if(uses(), [&](const NameUse& use) { return use.name == _typeName.text; });
        if (_typeName.isName()) {
            name(_typeName, false);
        }
        // A nested type isn't recorded as a member of the class around it.
        _declaration.className = {};
        if (_type == "enum") {
            _tokens.takeNested("{", "}", uses());
        } else {
            // The name is set by now, as the members get it as their class. The statement isn't
            // done afterwards, because a semicolon or a variable can follow the brace.
            _tokens.skip();
            readScope(_tokens, _declaration.name, _found);
        }
    }

    /// The body of a function, or the first value of a variable or, in a constructor, of a field.
    void readBody() {
        // Has to look at the token before the braces are taken. In "Foo() : a(1), b{2} {" the
        // first brace follows the name b and holds a field's value; the second follows "}" and is
        // the body.
        const bool isField = _isConstructor && (_tokens.last().isName() || _tokens.last().is(">"));
        nameVariable();
        _tokens.takeNested("{", "}", uses());
        // A function ends with its body, while a variable such as "int x{3};" goes on to the
        // semicolon.
        _isDone = _declaration.isFunction && !isField;
    }

    TokenStream& _tokens;
    std::vector<Declaration>& _found;
    std::string_view _scope;
    Declaration _declaration;
    // Empty unless the statement began with class, struct, union, enum or namespace.
    std::string_view _type;
    Token _typeName;
    std::string_view _word;
    std::string_view _qualifier;
    // Set by a colon behind a function's parameters, from where braces can also hold the values of
    // fields.
    bool _isConstructor = false;
    bool _isDone = false;
};

/// Up to the brace that closes it.
void readScope(TokenStream& tokens, std::string_view className, std::vector<Declaration>& found) {
    while (!tokens.isAtEnd() && !tokens.peek().is("}")) {
        Statement(tokens, className, found).read();
    }
    tokens.skip();
}

}  // namespace

std::vector<Declaration> readDeclarations(std::string_view source) {
    TokenStream tokens(source);
    std::vector<Declaration> found;
    // A closing brace too many ends readScope() early, so it is called again until the source is
    // used up.
    while (!tokens.isAtEnd()) {
        readScope(tokens, {}, found);
    }
    return found;
}

}  // namespace game::tools
