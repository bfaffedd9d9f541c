// The errors that are logged while a level is played.
#pragma once

#include <algorithm>
#include <string>
#include <utility>

#include "platform/base/Log.h"
#include "services/Console.h"

namespace game::match3 {

/// While it exists nothing is printed. It hears both logs: the console, and the engine's with the exceptions that were
/// contained.
class LoggedErrors {
public:
    LoggedErrors() {
        log::setEchoed(false);
        log::setListener([this](std::string_view text, std::string_view, log::Kind kind) {
            if (kind != log::Kind::Message && kind != log::Kind::Warning) {
                _errors.append(text).append("\n");
            }
        });
        take();
    }
    ~LoggedErrors() {
        log::setListener({});
        log::setEchoed(true);
    }
    LoggedErrors(const LoggedErrors&) = delete;
    LoggedErrors& operator=(const LoggedErrors&) = delete;

    /// Those since the last call, a line each. The console keeps a thousand lines, so ask after each move.
    std::string take() {
        using services::Console;
        const auto& lines = Console::instance().lines();
        const auto mark = std::ranges::find(lines.rbegin(), lines.rend(), MARK, &Console::Line::channel);
        for (auto line = mark.base(); line != lines.end(); ++line) {
            if (line->level == Console::Level::Error) {
                _errors.append(line->text).append("\n");
            }
        }
        Console::instance().write({Console::Level::Log, MARK, ""});
        return std::exchange(_errors, {});
    }

private:
    static constexpr const char* MARK = "read up to here";

    std::string _errors;
};

}  // namespace game::match3
