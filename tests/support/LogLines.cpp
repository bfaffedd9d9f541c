/*
 * Routes each logged line into up to two stores: the list of lines, which skips Cc's plain
 * messages, and the error text, which takeErrors() hands over and empties.
 */
#include "tests/support/LogLines.h"

#include <utility>

#include "platform/base/Log.h"

namespace game::test {

LogLines::LogLines() {
    log::setEchoed(false);
    _listening = log::listen([this](const log::Line& line) {
        if (!line.fromCc || line.kind != log::Kind::Message) {
            lines.emplace_back(line.text);
        }
        if (line.isError()) {
            _errors.append(line.text).append("\n");
        }
    });
}

LogLines::~LogLines() {
    log::setEchoed(true);
}

std::string LogLines::takeErrors() {
    return std::exchange(_errors, {});
}

}  // namespace game::test
