/*
 * Sends each log entry to the in-game console and the log file, and warnings and errors to the
 * platform's log too. textOf() joins the values and masks secrets before any of these receives the
 * text, so new outputs must take their text from there as well.
 */
#include "services/Cc.h"

#include "platform/base/Log.h"
#include "platform/base/Secrets.h"
#include "services/FileLogExtension.h"

namespace game::services {

namespace {

std::string textOf(std::initializer_list<Value> values) {
    std::string text;
    for (const Value& value : values) {
        // A space follows each value, the last one included: 1 and 2 become "1 2 ".
        text += value.toText() + ' ';
    }
    return maskSecrets(text);
}

void echo(Console::Level level, std::string_view text) {
    if (level == Console::Level::Warning) {
        log::echo(log::Kind::Warning, text);
    } else if (level == Console::Level::Error) {
        log::echo(log::Kind::Error, text);
    }
}

}  // namespace

void Cc::write(Console::Level level, std::string_view channel, std::initializer_list<Value> values) {
    const std::string text = textOf(values);
    // The console gets channel and text separately, the other outputs a single line: channel "net"
    // with text "ok " gives "[net]ok ".
    const std::string line = channel.empty() ? text : fmt::format("[{}]{}", channel, text);
    echo(level, line);
    Console::instance().write({level, std::string(channel), text});
    FileLogExtension::instance().handleCcLog(line);
}

void Cc::writeTwice(std::initializer_list<Value> values) {
    write(Console::Level::Debug, {}, values);
    log::write(log::Kind::Message, textOf(values));
}

void Cc::addCmd(std::string_view command, Console::Command handler) {
    Console::instance().addCommand(command, std::move(handler));
}

void Cc::setVisible(bool visible) {
    Console::instance().visible = visible;
}

std::string Cc::getAllLog() {
    return FileLogExtension::instance().getLogContent();
}

}  // namespace game::services
