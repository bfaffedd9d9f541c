/*
 * Recognises shapes from the number of stones in a match's horizontal, vertical and diagonal
 * lists, and from their positions where the number isn't enough. The checks overlap: a row of five
 * passes both FiveLineChecker and VerticalLineChecker, so a table has to list the more demanding
 * shape first.
 */
#include "match3/matching/MatchShapes.h"

#include <algorithm>
#include <cstdlib>

#include "match3/board/GameStone.h"
#include "match3/matching/Combination.h"

namespace game::match3::shapes {

namespace {

/// Sides are given nearest first, so the first two stones of a line are one apart when both lie on the same side of the
/// centre, and two apart when they lie around it.
int distanceInRow(const Combination& combination) {
    // Needs two stones in the row, which BombChecker ensures for its callers. With the centre in
    // column 3, stones in 4 and 5 give 1, and stones in 2 and 4 give 2.
    return std::abs(combination.horizontal()[0]->posX() - combination.horizontal()[1]->posX());
}

int distanceInColumn(const Combination& combination) {
    return std::abs(combination.vertical()[0]->posY() - combination.vertical()[1]->posY());
}

bool isDestroyedAndWaits(const GameStone* stone) {
    return stone->isDelayedExplosion() && stone->isDestroyed();
}

/// Two of the line's four stones lie on each side of the centre.
bool isInMiddle(Combination::Line line, int (GameStone::*place)() const, const GameStone* centre) {
    // Reads four entries, so callers test for a size of 4 first. The lower side must come first:
    // around a centre in 3, the order 2, 1, 4, 5 passes.
    const int middle = (centre->*place)();
    return (line[0]->*place)() < middle && (line[1]->*place)() < middle && middle < (line[2]->*place)() &&
           middle < (line[3]->*place)();
}

}  // namespace

bool NoneChecker(const Combination& combination) {
    // One stone that has been destroyed and still waits to explode is enough to deny the whole
    // match a bonus, even if it isn't the centre.
    return combination.fromBooster() || !combination.stone()->ownKind()->regular ||
           isDestroyedAndWaits(combination.stone()) || std::ranges::any_of(combination.stones(), isDestroyedAndWaits);
}

bool SixLineChecker(const Combination& combination) {
    const size_t row = combination.horizontalSize();
    const size_t column = combination.verticalSize();
    // A single crossing stone is enough, but only at the middle: with the centre at the end of a
    // row of five this fails and FiveLineChecker takes the match.
    return row > 4 || column > 4 ||
           (row == 4 && column >= 1 && isInMiddle(combination.horizontal(), &GameStone::posX, combination.stone())) ||
           (column == 4 && row >= 1 && isInMiddle(combination.vertical(), &GameStone::posY, combination.stone()));
}

bool FiveLineChecker(const Combination& combination) {
    return combination.horizontalSize() > 3 || combination.verticalSize() > 3;
}

bool BombChecker(const Combination& combination) {
    return combination.horizontalSize() >= 2 && combination.verticalSize() >= 2;
}

bool LChecker(const Combination& combination) {
    // BombChecker must stay first, since the distances read two entries of each list.
    return BombChecker(combination) && distanceInRow(combination) == 1 && distanceInColumn(combination) == 1;
}

bool TChecker(const Combination& combination) {
    return BombChecker(combination) && (distanceInRow(combination) == 2 || distanceInColumn(combination) == 2);
}

bool HorizontalLineChecker(const Combination& combination) {
    return combination.verticalSize() > 2;
}

bool VerticalLineChecker(const Combination& combination) {
    return combination.horizontalSize() > 2;
}

bool SquareChecker(const Combination& combination) {
    // The sides may be longer than one stone, so a match can pass this and a line check as well.
    return combination.horizontalSize() >= 1 && combination.verticalSize() >= 1 && combination.diagonalSize() >= 1;
}

}  // namespace game::match3::shapes
