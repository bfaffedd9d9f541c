/*
 * Joins a call's values into one text, masks it and hands it on twice: the console keeps level,
 * channel and text apart, while the log gets a single line with the channel in brackets. The
 * console's visibility flag and command table are reached through its shared instance.
 */
#include "platform/util/Cc.h"

#include "platform/base/Log.h"
#include "platform/base/secrets.h"

namespace game {

namespace {

std::string textOf(std::initializer_list<Value> values) {
    std::string text;
    for (const Value& value : values) {
        text += value.toText() + ' ';
    }
    // Masks after joining, so the console and the log both receive the masked form.
    return maskSecrets(text);
}

log::Kind logKindOf(Console::Level level) {
    if (level == Console::Level::Warning) {
        return log::Kind::Warning;
    }
    return level == Console::Level::Error ? log::Kind::Error : log::Kind::Message;
}

}  // namespace

void Cc::write(Console::Level level, std::string_view channel, std::initializer_list<Value> values) {
    const std::string text = textOf(values);
    // Channel "Sound" with "click" and 3 gives "[Sound]click 3 ", trailing space included.
    const std::string line = channel.empty() ? text : fmt::format("[{}]{}", channel, text);
    Console::instance().write({level, std::string(channel), text});
    log::publish({.kind = logKindOf(level), .text = line, .fromCc = true});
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

}  // namespace game
