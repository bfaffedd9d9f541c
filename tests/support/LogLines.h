// What the code under test logs.
#pragma once

#include <string>
#include <vector>

#include "platform/base/Hold.h"

namespace game::test {

/// While it exists, log lines are collected here and not printed.
class LogLines {
public:
    LogLines();
    ~LogLines();
    LogLines(const LogLines&) = delete;
    LogLines& operator=(const LogLines&) = delete;

    /// The errors and uncaught exceptions since the last call, a line each.
    std::string takeErrors();

    /// All lines of the engine and the kit, and the warnings and errors of Cc.
    std::vector<std::string> lines;

private:
    std::string _errors;
    Hold _listening;
};

}  // namespace game::test
