#pragma once

#include <string>
#include <utility>
#include <vector>

#include "platform/base/Log.h"

namespace game::test {

/// Writes down the names of the server commands that the game calls, whether a server or the device answers them.
class CommandDiary {
public:
    /// The commands since the last call.
    std::vector<std::string> take() { return std::exchange(_commands, {}); }

private:
    std::vector<std::string> _commands;
    Hold _hearingCommands = log::listen([this](const log::Line& line) {
        constexpr std::string_view MARK = "process: POST '";
        if (const size_t at = line.text.find(MARK); at != std::string_view::npos) {
            const std::string_view rest = line.text.substr(at + MARK.size());
            _commands.emplace_back(rest.substr(0, rest.find('\'')));
        }
    });
};

}  // namespace game::test
