// The one log. The engine and the kit write to it directly, the game through Cc; the log file and tests listen to it.
#pragma once

#include <fmt/format.h>

#include <functional>
#include <string>
#include <string_view>

#include "platform/base/Hold.h"

namespace game::log {

/// The numbers are those that log files carry.
enum class Kind { Error = 0, Assert = 1, Warning = 2, Message = 3, Exception = 4 };

struct Line {
    Kind kind;
    std::string_view text;  ///< with tokens and keys masked
    std::string_view stack = {};
    bool fromCc = false;  ///< written through Cc, not by the engine or the kit

    bool isError() const { return kind != Kind::Message && kind != Kind::Warning; }
};

/// The listener hears every line until the Hold ends, on the thread that wrote the line. It may throw, and it doesn't
/// hear lines that it causes itself.
using Listener = std::function<void(const Line& line)>;
Hold listen(Listener listener);

/// Lines also go to the standard error stream unless this is off, as in tests that provoke errors.
void setEchoed(bool echoed);

/// Tokens and keys in the text are masked.
void write(Kind kind, std::string_view text, std::string_view stack = {});

/// Hands a finished line to the listeners, and to the standard error stream unless it is a plain message of Cc.
void publish(const Line& line);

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

/// Runs a step that must not stop its neighbours: an exception is reported with the place and contained. Returns
/// whether the step completed.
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
