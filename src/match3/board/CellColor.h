// The two sides in whose colour a cell can be painted.
#pragma once

#include <string_view>

namespace game::match3 {

/// One object for each colour, compared by its address; no colour is null.
class CellColor {
public:
    /// The name used in level files, goals and counters.
    std::string_view nameColor;

    /// The player's colour.
    static const CellColor* const LIGHT;
    /// The boss's colour.
    static const CellColor* const DARKNESS;

    /// Null for a text that names no colour.
    static const CellColor* getColor(std::string_view value);
    static bool isColor(std::string_view value) { return getColor(value) != nullptr; }
};

}  // namespace game::match3
