// The game's logging interface.
#pragma once

#include <initializer_list>

#include "platform/base/Value.h"
#include "platform/util/Console.h"

namespace game {

/// Each call writes one line, with a space after each value: Cc::logch("Sound", "click", 3). It goes to the console and
/// to the log file; warnings and errors also to the standard error stream. Tokens and keys are masked.
///
/// For the main thread; other threads use game::log.
class Cc {
public:
    Cc() = delete;

    template <class... Values>
    static void log(const Values&... values) {
        write(Console::Level::Log, {}, {Value(values)...});
    }
    /// Also written to the log file a second time, as an engine line.
    template <class... Values>
    static void debug(const Values&... values) {
        writeTwice({Value(values)...});
    }
    template <class... Values>
    static void add(const Values&... values) {
        write(Console::Level::Info, {}, {Value(values)...});
    }
    template <class... Values>
    static void warn(const Values&... values) {
        write(Console::Level::Warning, {}, {Value(values)...});
    }
    template <class... Values>
    static void error(const Values&... values) {
        write(Console::Level::Error, {}, {Value(values)...});
    }
    /// Logs a value's whole content.
    static void explode(const Value& value) { write(Console::Level::Error, {}, {Value(value)}); }

    /// Logs on a channel, which names the component that writes.
    template <class... Values>
    static void logch(std::string_view channel, const Values&... values) {
        write(Console::Level::Log, channel, {Value(values)...});
    }
    template <class... Values>
    static void infoch(std::string_view channel, const Values&... values) {
        write(Console::Level::Info, channel, {Value(values)...});
    }
    template <class... Values>
    static void debugch(std::string_view channel, const Values&... values) {
        write(Console::Level::Debug, channel, {Value(values)...});
    }
    template <class... Values>
    static void warnch(std::string_view channel, const Values&... values) {
        write(Console::Level::Warning, channel, {Value(values)...});
    }
    template <class... Values>
    static void errorch(std::string_view channel, const Values&... values) {
        write(Console::Level::Error, channel, {Value(values)...});
    }

    static void addCmd(std::string_view command, Console::Command handler);
    static void setVisible(bool visible);

private:
    static void write(Console::Level level, std::string_view channel, std::initializer_list<Value> values);
    static void writeTwice(std::initializer_list<Value> values);
};

}  // namespace game
