// Directions between cells.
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
    /// The two diagonal directions in which stones slide out of a cell where they fall in the straight direction
    /// `fall`. The first one is tried first.
    static std::span<const Direction* const> secondary(const Direction* fall);
    /// All eight clockwise from the top.
    static std::span<const Direction* const> directions();

    /// Radians from the right, clockwise.
    double realRotation() const;
    /// realRotation() minus a quarter turn: the rotation for a picture that points down.
    double rotation() const;
    bool isDiagonal() const { return x != 0 && y != 0; }
    /// The x and y steps concatenated: "0-1" for TOP.
    std::string key() const;
    std::string toString() const;

    // These look at the signs of a step only, not at its length. Null for no step, and getDirection() also for a
    // diagonal one.
    static const Direction* getDirection(int dx, int dy);
    static const Direction* getDirectionDiagonal(int dx, int dy);
    static const Direction* getDirectionByPosition(Position from, Position to) {
        return getDirection(to.x - from.x, to.y - from.y);
    }

    /// The direction with exactly this step, out of the eight; null for any other step.
    static const Direction* getByCoords(int x, int y);
    /// The direction with this upper-case name, out of the eight; null for any other text.
    static const Direction* getDirectionByName(std::string_view directionName);
    /// The straight direction that leads from one point towards another.
    static const Direction* getDirectionByAngle(Point from, Point to);

    /// The opposite direction; null for EMPTY.
    static const Direction* invert(const Direction* direction) {
        return getDirectionDiagonal(-direction->x, -direction->y);
    }
    /// Mirrors at the main diagonal: TOP and LEFT change places, BOTTOM and RIGHT too. Null for diagonal directions.
    static const Direction* rotate(const Direction* direction) { return getDirection(direction->y, direction->x); }
    static const Direction* rotateByAngel(const Direction* direction, double radians);

    /// A jump between the two ends of a teleport. It is returned by value and equals no fixed direction; store it at a
    /// stable address if pointers to it are kept.
    static Direction createTeleportDirection(int dx, int dy) { return {"TELEPORT", dx, dy}; }
    static bool isTeleport(const Direction* direction) { return direction->name == "TELEPORT"; }

    static bool isVertical(const Direction* direction) { return direction == TOP || direction == BOTTOM; }
    static bool isHorizontal(const Direction* direction) { return direction == LEFT || direction == RIGHT; }
    static bool isTopDiagonal(const Direction* direction) { return direction == TOP_LEFT || direction == TOP_RIGHT; }
    static bool isOpposite(const Direction* a, const Direction* b) { return a->x + b->x == 0 && a->y + b->y == 0; }
    /// The direction of the sum of both steps.
    static const Direction* concutDirections(const Direction* a, const Direction* b) {
        return getDirectionDiagonal(a->x + b->x, a->y + b->y);
    }
    /// Whether the sum of both steps goes against `moveDirection` on neither axis. A move that is 0 on an axis counts
    /// as positive there.
    static bool canMoveDiagonal(const Direction* moveDirection, const Direction* a, const Direction* b);
    /// Keeps only those components of a point along which the direction moves, signed like the direction.
    static Point approximatePoint(Point point, const Direction* direction) {
        return {point.x * static_cast<float>(direction->x), point.y * static_cast<float>(direction->y)};
    }
};

}  // namespace game::match3
