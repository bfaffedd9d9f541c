/*
 * Keeps the closed sides of each wall id as a set of bits, one for each neighbour in a 3 by 3
 * grid, and tests a direction against it.
 */
#include "match3/board/ClinchData.h"

#include <initializer_list>

namespace game::match3::ClinchData {

namespace {

/// 0 to 15.
constexpr int IDS = 16;

using Sides = unsigned;

Sides side(const Direction* direction) {
    // With x and y from -1 to 1 the bit is 0 to 8: x = 1, y = 0 gives 3 * 1 + 2 = 5. Null and
    // teleports have no bit, so no wall blocks them.
    return direction && !Direction::isTeleport(direction) ? 1u << (3 * (direction->y + 1) + direction->x + 1) : 0;
}

Sides sides(std::initializer_list<const Direction*> directions) {
    Sides result = 0;
    for (const Direction* direction : directions) {
        result |= side(direction);
    }
    return result;
}

}  // namespace

bool isKnown(int clinchId) {
    return clinchId > 0 && clinchId < IDS;
}

bool blocked(int clinchId, const Direction* direction) {
    using D = Direction;
    static const Sides diagonals = sides({D::TOP_LEFT, D::TOP_RIGHT, D::BOTTOM_LEFT, D::BOTTOM_RIGHT});
    // Indexed by clinch id, so the order of the rows is fixed by the level data. Id 5, for
    // example, closes the bottom and both lower diagonals but leaves the left side open.
    static const Sides closed[IDS] = {
        0,
        sides({D::BOTTOM}),
        sides({D::TOP}),
        sides({D::LEFT}),
        sides({D::RIGHT}),
        sides({D::BOTTOM, D::BOTTOM_RIGHT, D::BOTTOM_LEFT}),
        sides({D::TOP, D::TOP_RIGHT, D::TOP_LEFT}),
        sides({D::LEFT, D::TOP_LEFT, D::BOTTOM_LEFT}),
        sides({D::RIGHT, D::TOP_RIGHT, D::BOTTOM_RIGHT}),
        diagonals | sides({D::TOP, D::BOTTOM}),
        diagonals | sides({D::LEFT, D::RIGHT}),
        diagonals | sides({D::TOP, D::RIGHT}),
        diagonals | sides({D::BOTTOM, D::RIGHT}),
        diagonals | sides({D::TOP, D::LEFT}),
        diagonals | sides({D::BOTTOM, D::LEFT}),
        diagonals,
    };
    // The id is checked first, as it would otherwise index outside the table.
    return isKnown(clinchId) && (closed[clinchId] & side(direction));
}

}  // namespace game::match3::ClinchData
