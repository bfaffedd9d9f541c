/*
 * Translates a target's number into a test on a cell and its stone. The tests stand in one static
 * table that getByID searches by id. Tests of the stone answer false for an empty cell, while
 * tests of the cell ignore the stone, so they can match an empty one.
 */
#include "match3/board/GhostTargetConfig.h"

#include "match3/board/GameCell.h"
#include "match3/board/GameStone.h"

namespace game::match3 {

namespace {

using Cell = const GameCell&;
using Stone = const GameStone*;

// The constant is passed by reference, so the template is bound to the variable and reads its
// value at each call.
template <const StoneType* const& kind>
bool counts(Cell, Stone stone) {
    return stone && stone->countsAs() == kind;
}

// One matching effect is enough: target 10 accepts VERTICAL as well as HORIZONTAL.
template <const StoneEffect* const&... effects>
bool carries(Cell, Stone stone) {
    return stone && ((stone->effect() == effects) || ...);
}

}  // namespace

const GhostTargetConfig* GhostTargetConfig::getByID(int id) {
    using T = StoneType;
    using E = StoneEffect;
    // Built on the first call and kept until exit, so the returned pointers stay valid. Number 9
    // is not in use and gives null.
    static const GhostTargetConfig targets[] = {
        {1, counts<T::RED>},
        {2, counts<T::ORANGE>},
        {3, counts<T::YELLOW>},
        {4, counts<T::GREEN>},
        {5, counts<T::BLUE>},
        {6, counts<T::PURPLE>},
        {7, counts<T::PINK>},
        {8, counts<T::CRAFT>},
        {10, carries<E::VERTICAL, E::HORIZONTAL>},
        {11, carries<E::BOMB>},
        {12, carries<E::SUPER>},
        {13, carries<E::SWIPE>},
        {14, carries<E::SQUARE>},
        {15, carries<E::KEY>},
        {16, carries<E::CLIMB>},
        {17, carries<E::ENERGY>},
        {18, [](Cell, Stone stone) { return stone && stone->mark; }},
        {19, [](Cell cell, Stone) { return cell.hasPuddle(); }},
        {20, [](Cell cell, Stone) { return cell.hasIce(); }},
        {21, [](Cell cell, Stone) { return cell.cellColor != nullptr; }},
        {22, [](Cell cell, Stone) { return cell.hasInk(); }},
        {23, [](Cell cell, Stone) { return cell.isRoad(); }},
        {24, [](Cell cell, Stone) { return cell.activePoster; }},
        {25, carries<E::DIAGONAL>},
        {26, carries<E::ICE_CREAM>},
    };
    for (const GhostTargetConfig& target : targets) {
        if (target.id == id) {
            return &target;
        }
    }
    return nullptr;
}

}  // namespace game::match3
