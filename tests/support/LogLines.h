// What the code under test says.
#pragma once

#include <string>
#include <vector>

#include "platform/base/Log.h"

namespace game::test {

/// While it exists, log lines are kept here and nowhere else.
class LogLines {
public:
    LogLines() {
        log::setEchoed(false);
        log::setListener([this](std::string_view text, std::string_view, log::Kind) { lines.emplace_back(text); });
    }
    ~LogLines() {
        log::setListener({});
        log::setEchoed(true);
    }
    LogLines(const LogLines&) = delete;
    LogLines& operator=(const LogLines&) = delete;

    std::vector<std::string> lines;
};

}  // namespace game::test
