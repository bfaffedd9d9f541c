/*
 * Keeps a bounded history of lines and runs typed commands by name. Names are lowercased both on
 * registration and on lookup, and the two must fold alike for a command to be found.
 */
#include "platform/util/Console.h"

#include "platform/base/Utf8.h"
#include "platform/util/Cc.h"
#include "platform/util/StringUtils.h"

namespace game {

namespace {

constexpr size_t KEPT_LINES = 1000;

}  // namespace

Console& Console::instance() {
    static Console console;
    return console;
}

void Console::write(Line line) {
    _lines.push_back(std::move(line));
    // Each call adds one line, so dropping one is enough to hold the limit.
    if (_lines.size() > KEPT_LINES) {
        _lines.pop_front();
    }
}

void Console::addCommand(std::string_view name, Command handler) {
    _commands[utf8::lowerCase(std::string(name))] = std::move(handler);
}

void Console::run(std::string_view line) {
    const size_t blank = std::min(line.find(' '), line.size());
    const std::string name = utf8::lowerCase(std::string(line.substr(0, blank)));
    const auto command = _commands.find(name);
    if (command == _commands.end()) {
        Cc::logch("CommandProcessor", "Command doesn't exists: " + name);
        return;
    }
    const Command handler = command->second;  // it may register commands
    // Clamped because substr throws for a start past the end: "help" has size 4 and no blank, so 5
    // becomes 4 and the arguments are empty.
    handler(std::string(line.substr(std::min(blank + 1, line.size()))));
}

}  // namespace game
