/*
 * Holds the two colour objects and finds them by an exact, case-sensitive match of the name.
 */
#include "match3/board/CellColor.h"

namespace game::match3 {

namespace {

constexpr CellColor COLORS[] = {{"colorCell1"}, {"colorCell2"}};

}  // namespace

// Set at compile time, so static initialisers elsewhere can already use these pointers.
constinit const CellColor* const CellColor::LIGHT = &COLORS[0];
constinit const CellColor* const CellColor::DARKNESS = &COLORS[1];

const CellColor* CellColor::getColor(std::string_view value) {
    for (const CellColor& color : COLORS) {
        if (color.nameColor == value) {
            return &color;
        }
    }
    return nullptr;
}

}  // namespace game::match3
