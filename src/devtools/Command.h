// A console command as a row of a table, and what its handler is given.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "flow/StateManager.h"

namespace game::devtools {

/// The text after a command's name, split at single blanks. Words are numbered from 1; a missing word is empty.
class Arguments {
public:
    explicit Arguments(std::string text);

    const std::string& text() const { return _text; }
    bool empty() const { return _text.empty(); }
    size_t count() const { return _words.size(); }
    bool has(size_t position) const { return !word(position).empty(); }
    std::string word(size_t position) const { return position <= count() ? _words[position - 1] : ""; }

    /// The fallback for a missing word; 0 for a word that is no number.
    int integer(size_t position, int fallback = 0) const;
    double number(size_t position, double fallback = 0) const;
    /// Whether the whole word is a number, and one that a float can hold.
    bool isNumber(size_t position) const;

    /// Whether the words are what a Command's `usage` asks for.
    bool fit(std::string_view usage) const;

private:
    std::string _text;
    std::vector<std::string> _words;
};

struct Command {
    using Handler = std::function<void(const Arguments&)>;

    /// The name and its synonyms, separated by blanks.
    std::string names;
    /// One entry for each word: "<required> [optional]". An entry that begins with # must be a number: "<#level>".
    /// Arguments that don't fit print this line and never reach the handler.
    std::string_view usage;
    Handler run;
};

using Commands = std::vector<Command>;

/// Null unless the current state is an initialized State.
template <class State>
State* runningState() {
    auto* const state = dynamic_cast<State*>(flow::StateManager::getInstance().currentState());
    return state && state->initialized() ? state : nullptr;
}

/// A handler that is given the current State, and does nothing in any other state.
template <class State, class Handler>
Command::Handler onlyIn(Handler handler) {
    return [handler](const Arguments& arguments) {
        if (State* const state = runningState<State>()) {
            handler(*state, arguments);
        }
    };
}

/// The handler of a name that is accepted but has no effect in this game.
inline void doNothing(const Arguments& /*arguments*/) {}

}  // namespace game::devtools
