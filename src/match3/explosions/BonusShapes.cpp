/*
 * Collects the stones that a bonus hits, as rays running outwards from the centre or as a square
 * around it. The functions append to a list and don't look for repeats, so larger shapes are made
 * by calling smaller ones in turn, and the order of these calls is the order in the list.
 */
#include "match3/explosions/BonusShapes.h"

#include <limits>

#include "match3/board/GameField.h"

namespace game::match3::bonus_shapes {

namespace {

void ray(const GameField& field, const Direction* direction, int posX, int posY, int swirl, Stones& result) {
    field.selectStonesByDirection(direction, nullptr, posX, posY, std::numeric_limits<int>::max(),
                                  RULE_LINE_SELECTOR(swirl), result, RULE_SKIP_DESTRUCTABLE);
}

/// The first of several lines around the middle one. With an even number, one more lies behind the middle than before
/// it.
int firstOf(int lines, int middle) {
    // Integer division does the rounding: 3 lines around 5 start at 5 - 2 + 1 = 4 and cover 4 to
    // 6, while 2 lines start at 5 - 1 + 1 = 5 and cover 5 and 6.
    return middle - (lines + 1) / 2 + 1;
}

void square(const GameField& field, const GameStone* centre, int radius, Stones& result) {
    const Area area = Area::radial(centre->posX(), centre->posY(), radius + 1, 1);
    field.fieldTable()->selectStones(selectors::DESTRUCTIBLE, SelectType::ACTIVE_FIELD, &area, result);
}

}  // namespace

void horizontalLine(const GameField& field, const GameStone* centre, int radius, int swirl, Stones& result) {
    // radius is a number of rows, not a distance: 1 gives the centre's row alone, 3 adds one on
    // each side.
    const int first = firstOf(radius, centre->posY());
    for (int y = first; y < first + radius; ++y) {
        ray(field, Direction::LEFT, centre->posX(), y, swirl, result);
        ray(field, Direction::RIGHT, centre->posX(), y, swirl, result);
    }
}

void verticalLine(const GameField& field, const GameStone* centre, int radius, int swirl, Stones& result) {
    const int first = firstOf(radius, centre->posX());
    for (int x = first; x < first + radius; ++x) {
        ray(field, Direction::TOP, x, centre->posY(), swirl, result);
        ray(field, Direction::BOTTOM, x, centre->posY(), swirl, result);
    }
}

void cross(const GameField& field, const GameStone* centre, int radius, int swirl, Stones& result) {
    horizontalLine(field, centre, radius, swirl, result);
    verticalLine(field, centre, radius, swirl, result);
}

void diagonalLine(const GameField& field, const GameStone* centre, int swirl, Stones& result) {
    for (const Direction* direction : Direction::diagonal()) {
        ray(field, direction, centre->posX(), centre->posY(), swirl, result);
    }
}

void bombArray(const GameField& field, const GameStone* centre, Stones& result) {
    square(field, centre, 1, result);
}

void bigBombArray(const GameField& field, const GameStone* centre, Stones& result) {
    square(field, centre, 2, result);
}

Stones lineWithLineArray(const GameField& field, const GameStone* centre, int swirl) {
    Stones result;
    cross(field, centre, 1, swirl, result);
    return result;
}

Stones lineWithBombArray(const GameField& field, const GameStone* centre) {
    Stones result;
    // With the centre at (5, 5), the cell (4, 4) lies on a ray of row 4 and on one of column 4,
    // hence twice. The cell (5, 4) is found by column 5 alone, as rays leave out the cell they
    // start from.
    cross(field, centre, 3, 3, result);
    return result;
}

Stones lineWithDiagonalArray(const GameField& field, const GameStone* centre, int swirl) {
    Stones result = lineWithLineArray(field, centre, swirl);
    // Rays in different directions from the same cell never meet, so the diagonals add no repeats
    // to the cross.
    diagonalLine(field, centre, swirl, result);
    return result;
}

}  // namespace game::match3::bonus_shapes
