// The lowest log: what the engine and the kit have to say, and what nobody caught.
#pragma once

#include <fmt/format.h>

#include <functional>
#include <string>
#include <string_view>

namespace game::log {

/// The numbers are those that log files carry.
enum class Kind { Error = 0, Assert = 1, Warning = 2, Message = 3, Exception = 4 };

/// Hears every line after it went to the standard error stream, on the thread that wrote it. There is one; an empty one
/// removes it. It may fail, and it doesn't hear lines that it causes itself.
using Listener = std::function<void(std::string_view text, std::string_view stack, Kind kind)>;
void setListener(Listener listener);

/// Lines also go to the standard error stream unless this is off, as in tests that provoke errors.
void setEchoed(bool echoed);

/// Tokens and keys in the text are masked.
void write(Kind kind, std::string_view text, std::string_view stack = {});

/// To the standard error stream alone.
void echo(Kind kind, std::string_view text);

template <class... Args>
void message(fmt::format_string<Args...> format, Args&&... args) {
    write(Kind::Message, fmt::format(format, std::forward<Args>(args)...));
}

template <class... Args>
void warning(fmt::format_string<Args...> format, Args&&... args) {
    write(Kind::Warning, fmt::format(format, std::forward<Args>(args)...));
}

template <class... Args>
void error(fmt::format_string<Args...> format, Args&&... args) {
    write(Kind::Error, fmt::format(format, std::forward<Args>(args)...));
}

/// Reports the exception that the calling handler has caught.
void writeCaught(std::string_view place);

/// Runs a step that must not stop its neighbours: an exception is reported with the place and contained.
/// Returns whether the step came to its end.
template <class Step>
bool contained(std::string_view place, Step&& step) {
    try {
        step();
        return true;
    } catch (...) {
        writeCaught(place);
        return false;
    }
}

}  // namespace game::log

namespace game {

/// Marks a call into something that is still to be built. Logged once for each text.
void notBuiltYet(std::string_view what);

}  // namespace game
