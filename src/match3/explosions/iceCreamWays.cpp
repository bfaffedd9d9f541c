/*
 * Works out where rolling ice creams start and end, and when they reach a cell. rollOf serves a
 * single ice cream swapped with a neighbour, while Sweep splits the whole area into strips with
 * one roll each. Both use endOf to place the end outside the area.
 */
#include "match3/explosions/iceCreamWays.h"

#include "match3/board/Direction.h"
#include "match3/board/GameStone.h"
#include "match3/explosions/Explosion.h"

namespace game::match3 {

namespace {

constexpr int STRIP = 3;
constexpr float STRIP_DELAY = 0.54f;
constexpr float SECOND_PASS_DELAY = 0.95f;

/// How many cells beyond the edge of the area an ice cream is out of sight. One that carries a bonus is smaller.
constexpr int BEYOND = 3;
constexpr int BEYOND_WITH_BONUS = 1;

/// The point where a roll from the cell ends, in the same row or column and `beyond` cells outside of the area.
Position endOf(const Area& area, Position cell, const Direction* direction, int beyond) {
    if (Direction::isVertical(direction)) {
        return {cell.x, direction == Direction::TOP ? area.posY - beyond : area.boundsY + beyond};
    }
    return {direction == Direction::LEFT ? area.posX - beyond : area.boundsX + beyond, cell.y};
}

}  // namespace

const GameStone& iceCreamOf(const Explosion& roll) {
    // The merged stone rolls only in a bonus roll whose own stone isn't an ice cream; otherwise
    // the explosion's own stone does.
    const bool isPartner = roll.effect == ExplosionEffect::ICE_CREAM_ROLL_BONUS && roll.mergeStone &&
                           roll.stone()->effect() != StoneEffect::ICE_CREAM;
    return isPartner ? *roll.mergeStone : *roll.stone();
}

std::optional<Roll> rollOf(const Explosion& roll, const Area& area) {
    if (!roll.mergeStone) {
        return {};
    }
    const GameStone& iceCream = iceCreamOf(roll);
    const GameStone& partner = &iceCream == roll.stone() ? *roll.mergeStone : *roll.stone();
    const Position from{iceCream.posX(), iceCream.posY()};
    const Position next{partner.posX(), partner.posY()};
    const Direction* direction = Direction::getDirectionByPosition(from, next);
    if (!direction) {
        // Without a direction between the two cells, the partner's last move decides, and failing
        // that, right.
        direction = partner.lastMove ? partner.lastMove : Direction::RIGHT;
    }
    const int beyond = roll.effect == ExplosionEffect::ICE_CREAM_ROLL_BONUS ? BEYOND_WITH_BONUS : BEYOND;
    return Roll{from, endOf(area, next, direction, beyond), direction};
}

Sweep::Sweep(const Area& area, Pass pass) : _area(area), _pass(pass) {
    const int side = pass == Upwards ? area.width() : area.height();
    // Rounds up, so a side of 8 gives three strips, the last only partly inside.
    _strips = (side + STRIP - 1) / STRIP;
    _shift = side % STRIP == 1;
}

Roll Sweep::roll(int strip) const {
    // With a side of 7 the shift is 1 and the middles are 0, 3 and 6; unshifted, the last would be
    // 7, outside the area.
    const int middle = STRIP * strip + 1 - _shift;
    // The last strip starts at once and the first one last: of three, strip 0 waits 1.08 seconds.
    const float delay = STRIP_DELAY * static_cast<float>(_strips - 1 - strip);
    if (_pass == Upwards) {
        const Position from{_area.posX + middle, _area.boundsY + BEYOND};
        return {from, endOf(_area, from, Direction::TOP, BEYOND), Direction::TOP, delay};
    }
    const Position from{_area.boundsX + BEYOND, _area.posY + middle};
    return {from, endOf(_area, from, Direction::LEFT, BEYOND), Direction::LEFT, delay + SECOND_PASS_DELAY};
}

float Sweep::reaches(Position cell) const {
    const int across = _pass == Upwards ? cell.x - _area.posX : cell.y - _area.posY;
    // Inverts the formula for the middle: with a shift of 1, cell 2 falls in strip 1, which covers
    // 2 to 4. The cell must lie inside the area.
    return roll((across + _shift) / STRIP).reaches(cell);
}

}  // namespace game::match3
