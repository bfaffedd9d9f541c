#include "match3/board/SettingsReader.h"

#include <fmt/format.h>

#include <stdexcept>

#include "match3/board/Direction.h"

namespace game::match3 {

namespace {

[[noreturn]] void fail(std::string_view key, std::string_view expected) {
    throw std::invalid_argument(fmt::format("\"{}\" is not a {}", key, expected));
}

}  // namespace

SettingsReader::SettingsReader(const Value& settings) : _settings(settings) {
    if (!settings.isMap()) {
        throw std::invalid_argument("settings are not a map");
    }
}

bool SettingsReader::flag(std::string_view key) const {
    const Value& value = _settings[key];
    if (!value.isNull() && !value.isBool()) {
        fail(key, "flag");
    }
    return value.asBool();
}

std::string SettingsReader::text(std::string_view key) const {
    return has(key) ? _settings[key].toText() : "";
}

const Direction* SettingsReader::direction(std::string_view key) const {
    return Direction::getDirectionByName(text(key));
}

const ValueList& SettingsReader::list(std::string_view key) const {
    const Value& value = _settings[key];
    if (!value.isNull() && !value.isList()) {
        fail(key, "list");
    }
    return value.items();
}

std::vector<Position> SettingsReader::positions(std::string_view key) const {
    std::vector<Position> result;
    for (const Value& item : list(key)) {
        result.push_back(parsePosition(item));
    }
    return result;
}

std::vector<int> SettingsReader::integers(std::string_view key) const {
    std::vector<int> result;
    for (const Value& item : list(key)) {
        result.push_back(item.toInt());
    }
    return result;
}

void SettingsReader::integerIfPresent(std::string_view key, int& value) const {
    if (has(key)) {
        value = integer(key);
    }
}

void SettingsReader::flagIfPresent(std::string_view key, bool& value) const {
    if (has(key)) {
        value = flag(key);
    }
}

Position parsePosition(const Value& data) {
    const SettingsReader reader(data);
    return {reader.integer("x"), reader.integer("y")};
}

}  // namespace game::match3
