// The steps in which things move from cell to cell.
#pragma once

#include <span>
#include <string>
#include <string_view>

#include "match3/board/Position.h"
#include "platform/geom/Point.h"

namespace game::match3 {

/// The nine fixed directions are shared and compared by their address; no direction is null. Rows grow downwards, so
/// TOP is (0, -1).
class Direction {
public:
    std::string_view name;
    int x = 0;
    int y = 0;

    static const Direction* const EMPTY;
    static const Direction* const TOP;
    static const Direction* const BOTTOM;
    static const Direction* const LEFT;
    static const Direction* const RIGHT;
    static const Direction* const TOP_LEFT;
    static const Direction* const TOP_RIGHT;
    static const Direction* const BOTTOM_LEFT;
    static const Direction* const BOTTOM_RIGHT;

    // Searches depend on the order of these lists.

    /// TOP, BOTTOM, LEFT, RIGHT.
    static std::span<const Direction* const> normal();
    /// TOP_LEFT, TOP_RIGHT, BOTTOM_LEFT, BOTTOM_RIGHT.
    static std::span<const Direction* const> diagonal();
    /// The two slanted ways out of a cell in which stones fall in a straight direction.
    static std::span<const Direction* const> secondary(const Direction* fall);
    /// All eight clockwise from the top.
    static std::span<const Direction* const> directions();

    /// Radians from the right, clockwise.
    double realRotation() const;
    /// The same turned back by a quarter: what a picture that points down is turned by.
    double rotation() const;
    bool isDiagonal() const { return x != 0 && y != 0; }
    /// The two steps written one after the other: "0-1" for TOP.
    std::string key() const;
    std::string toString() const;

    // These look at the signs of a step only, not at its length. Null for no step, and getDirection() also for a
    // slanted one.
    static const Direction* getDirection(int dx, int dy);
    static const Direction* getDirectionDiagonal(int dx, int dy);
    static const Direction* getDirectionByPosition(Position from, Position to) {
        return getDirection(to.x - from.x, to.y - from.y);
    }

    /// One of the eight by its exact step; null for any other.
    static const Direction* getByCoords(int x, int y);
    /// One of the eight by its name in capitals; null for any other text.
    static const Direction* getDirectionByName(std::string_view directionName);
    /// The one of the four straight ones that leads from one point towards another.
    static const Direction* getDirectionByAngle(Point from, Point to);

    /// The opposite one; null for EMPTY.
    static const Direction* invert(const Direction* direction) {
        return getDirectionDiagonal(-direction->x, -direction->y);
    }
    /// Mirrors at the main diagonal: TOP and LEFT change places, BOTTOM and RIGHT too. Null for slanted ones.
    static const Direction* rotate(const Direction* direction) { return getDirection(direction->y, direction->x); }
    static const Direction* rotateByAngel(const Direction* direction, double radians);

    /// A jump between the two ends of a teleport. It is a value of its own, equal to no fixed direction; who keeps
    /// pointers to it keeps it at one place.
    static Direction createTeleportDirection(int dx, int dy) { return {"TELEPORT", dx, dy}; }
    static bool isTeleport(const Direction* direction) { return direction->name == "TELEPORT"; }

    static bool isVertical(const Direction* direction) { return direction == TOP || direction == BOTTOM; }
    static bool isHorizontal(const Direction* direction) { return direction == LEFT || direction == RIGHT; }
    static bool isTopDiagonal(const Direction* direction) { return direction == TOP_LEFT || direction == TOP_RIGHT; }
    static bool isOpposite(const Direction* a, const Direction* b) { return a->x + b->x == 0 && a->y + b->y == 0; }
    /// The direction of both steps made one after the other.
    static const Direction* concutDirections(const Direction* a, const Direction* b) {
        return getDirectionDiagonal(a->x + b->x, a->y + b->y);
    }
    /// Whether both steps together lead no way against a move. A move that stands still on an axis counts as positive
    /// there.
    static bool canMoveDiagonal(const Direction* moveDirection, const Direction* a, const Direction* b);
    /// Keeps of a point only the axes on which the direction moves, in its sense.
    static Point approximatePoint(Point point, const Direction* direction) {
        return {point.x * static_cast<float>(direction->x), point.y * static_cast<float>(direction->y)};
    }
};

}  // namespace game::match3
