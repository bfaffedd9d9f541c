// The arrows on cells where new stones enter the board.
#pragma once

#include <string_view>

namespace game::match3 {

struct DropData;

/// One object for each kind of arrow, compared by its address.
class CellDropArrowType {
public:
    std::string_view name;

    static const CellDropArrowType* const NONE;
    static const CellDropArrowType* const REGULAR;
    static const CellDropArrowType* const SPECIAL;
    static const CellDropArrowType* const SPECIAL_SINGLE;
    static const CellDropArrowType* const SPECIAL_SURROUNDED;

    /// NONE for a text that names no arrow.
    static const CellDropArrowType* getCellDropArrowType(std::string_view typeName);

    // All of these are false without drop data.

    /// Whether stones enter here. A surrounded special arrow is only a mark for the field's glow and doesn't count.
    static bool hasDropArrow(const DropData* dropData);
    static bool isSpecialDropArrow(const DropData* dropData);
    static bool isVisibleDropArrow(const DropData* dropData);
    static bool isSpecialDropArrowsSurrounded(const DropData* dropData);
};

}  // namespace game::match3
