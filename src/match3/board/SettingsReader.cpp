/*
 * Looks up one key at a time in a settings map and converts its value to the type the caller asks
 * for. Numbers and texts are converted leniently, while a flag, list or map of the wrong kind
 * throws. The needed variants first check that the key has a value and then go through the
 * ordinary readers. The map is held by reference, so it must outlive the reader.
 */
#include "match3/board/SettingsReader.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "match3/board/Direction.h"
#include "platform/base/Numbers.h"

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

// A text goes through parseNumber(), and one that it rejects reads as 0 instead of raising an
// error.
double SettingsReader::number(std::string_view key) const {
    const Value& value = _settings[key];
    return value.isString() ? parseNumber(value.asString()).value_or(0) : value.asDouble();
}

bool SettingsReader::flag(std::string_view key) const {
    const Value& value = _settings[key];
    if (!value.isNull() && !value.isBool()) {
        fail(key, "flag");
    }
    return value.asBool();
}

std::string SettingsReader::text(std::string_view key) const {
    const Value& value = _settings[key];
    return value.isNull() ? "" : value.toText();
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

const Value& SettingsReader::map(std::string_view key) const {
    const Value& value = _settings[key];
    if (!value.isNull() && !value.isMap()) {
        fail(key, "map");
    }
    return value;
}

// An explicit null counts as missing, while an empty list passes.
const ValueList& SettingsReader::neededList(std::string_view key) const {
    checkPresent(key);
    return list(key);
}

const Value& SettingsReader::neededMap(std::string_view key) const {
    checkPresent(key);
    return map(key);
}

void SettingsReader::checkPresent(std::string_view key) const {
    if (_settings[key].isNull()) {
        throw std::invalid_argument(fmt::format("there is no \"{}\"", key));
    }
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

// A single 3 gives {3}, while 0 or -2 gives an empty result. The entries of a list are not
// filtered, so [2, 0] gives {2, 0}.
std::vector<int> SettingsReader::backwardPeriod(std::string_view key) const {
    const Value& value = _settings[key];
    if (value.isNumber()) {
        return value.toInt() > 0 ? std::vector{value.toInt()} : std::vector<int>();
    }
    std::vector<int> result;
    std::ranges::transform(list(key), std::back_inserter(result), &Value::toInt);
    return result;
}

// A single number is taken as it is, so 0 gives {0} here but nothing in backwardPeriod(). An empty
// list ends as {1}, so the first entry can be read without a check.
std::vector<int> SettingsReader::period(std::string_view key) const {
    const Value& value = _settings[key];
    std::vector<int> result = value.isNumber() ? std::vector{value.toInt()} : backwardPeriod(key);
    if (result.empty()) {
        result = {1};
    }
    return result;
}

// A missing coordinate reads as 0, so a map with only x = 3 gives (3, 0). Data that is not a map
// throws in the reader's constructor, which also ends positions().
Position parsePosition(const Value& data) {
    const SettingsReader reader(data);
    return {reader.integer("x"), reader.integer("y")};
}

}  // namespace game::match3
