/*
 * Holds the table of arrow kinds and answers questions about the arrow of a cell's drop data. Each
 * question goes through arrowOf(), which turns missing data into NONE, so the callers need no null
 * check of their own.
 */
#include "match3/board/CellDropArrowType.h"

#include "match3/board/DropData.h"

namespace game::match3 {

namespace {

constexpr CellDropArrowType TYPES[] = {
    {"none"}, {"regular"}, {"special"}, {"special_single"}, {"special_surrounded"},
};

const CellDropArrowType* arrowOf(const DropData* dropData) {
    return dropData ? dropData->getDropArrow() : CellDropArrowType::NONE;
}

}  // namespace

// These indexes follow the order of TYPES; a row inserted in the middle shifts every constant
// after it.
constinit const CellDropArrowType* const CellDropArrowType::NONE = &TYPES[0];
constinit const CellDropArrowType* const CellDropArrowType::REGULAR = &TYPES[1];
constinit const CellDropArrowType* const CellDropArrowType::SPECIAL = &TYPES[2];
constinit const CellDropArrowType* const CellDropArrowType::SPECIAL_SINGLE = &TYPES[3];
constinit const CellDropArrowType* const CellDropArrowType::SPECIAL_SURROUNDED = &TYPES[4];

const CellDropArrowType* CellDropArrowType::getCellDropArrowType(std::string_view typeName) {
    for (const CellDropArrowType& type : TYPES) {
        if (type.name == typeName) {
            return &type;
        }
    }
    return NONE;
}

bool CellDropArrowType::hasDropArrow(const DropData* dropData) {
    return arrowOf(dropData) == REGULAR || isSpecialDropArrow(dropData);
}

// SPECIAL_SURROUNDED is left out, and hasDropArrow() relies on that: for "special_surrounded" both
// return false, for "special_single" both return true.
bool CellDropArrowType::isSpecialDropArrow(const DropData* dropData) {
    return arrowOf(dropData) == SPECIAL || arrowOf(dropData) == SPECIAL_SINGLE;
}

bool CellDropArrowType::isVisibleDropArrow(const DropData* dropData) {
    return arrowOf(dropData) == REGULAR;
}

bool CellDropArrowType::isSpecialDropArrowsSurrounded(const DropData* dropData) {
    return arrowOf(dropData) == SPECIAL_SURROUNDED;
}

}  // namespace game::match3
