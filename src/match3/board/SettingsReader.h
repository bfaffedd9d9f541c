// Reads the settings that a level file gives to a mechanic.
#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "match3/board/Position.h"
#include "platform/base/Value.h"

namespace game::match3 {

class Direction;

/// One map of settings. Most keys may be missing and then read as 0, false or nothing; a flag, a list or a map of the
/// wrong kind is an error that says which key it was (std::invalid_argument).
class SettingsReader {
public:
    explicit SettingsReader(const Value& settings);

    bool has(std::string_view key) const { return _settings.has(key); }

    /// Numbers are rounded, halves to the even neighbour; texts count when they hold a number.
    int integer(std::string_view key) const { return _settings[key].toInt(); }
    /// A number including its fraction.
    double number(std::string_view key) const;
    bool flag(std::string_view key) const;
    /// Any value as a text; empty when missing or null.
    std::string text(std::string_view key) const;
    /// Null for a missing or unknown name.
    const Direction* direction(std::string_view key) const;
    std::vector<Position> positions(std::string_view key) const;
    const ValueList& list(std::string_view key) const;
    /// Null when missing.
    const Value& map(std::string_view key) const;
    /// The same, but a missing list is an error.
    const ValueList& neededList(std::string_view key) const;
    const Value& neededMap(std::string_view key) const;

    /// The value stays as it is when the key is missing.
    void integerIfPresent(std::string_view key, int& value) const;
    void flagIfPresent(std::string_view key, bool& value) const;

    /// Moves to wait, one number or a list that is used in turn. Never empty: 1 when nothing is given.
    std::vector<int> period(std::string_view key) const;
    /// The same for the way back; empty when nothing is given or a single number is not above 0.
    std::vector<int> backwardPeriod(std::string_view key) const;

private:
    void checkPresent(std::string_view key) const;

    const Value& _settings;
};

/// From a map with the whole numbers "x" and "y".
Position parsePosition(const Value& data);

}  // namespace game::match3
