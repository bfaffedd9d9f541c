/*
 * Keeps the nine fixed directions in one constant table and hands out pointers into it, which is
 * what makes comparing by address work. Lookups by a step, and rotateByAngel(), reduce the step to
 * its signs and end in getByCoords(), which reads a 3 x 3 table. Lookups by name or angle search
 * on their own.
 */
#include "match3/board/Direction.h"

#include <fmt/format.h>

#include <array>
#include <cmath>
#include <numbers>

namespace game::match3 {

namespace {

// The constants below pick their entries by index and MOVING skips the first one, so EMPTY must
// stay in front and the order must match.
constexpr Direction DIRECTIONS[] = {
    {"EMPTY", 0, 0},      {"TOP", 0, -1},       {"BOTTOM", 0, 1},       {"LEFT", -1, 0},        {"RIGHT", 1, 0},
    {"TOP_LEFT", -1, -1}, {"TOP_RIGHT", 1, -1}, {"BOTTOM_LEFT", -1, 1}, {"BOTTOM_RIGHT", 1, 1},
};

/// All directions except EMPTY.
constexpr std::span<const Direction> MOVING = std::span(DIRECTIONS).subspan(1);

constexpr int sign(int value) {
    return (value > 0) - (value < 0);
}

}  // namespace

// Constant initialisation sets these pointers before any dynamic initialiser runs, so static
// objects elsewhere can already use them.
constinit const Direction* const Direction::EMPTY = &DIRECTIONS[0];
constinit const Direction* const Direction::TOP = &DIRECTIONS[1];
constinit const Direction* const Direction::BOTTOM = &DIRECTIONS[2];
constinit const Direction* const Direction::LEFT = &DIRECTIONS[3];
constinit const Direction* const Direction::RIGHT = &DIRECTIONS[4];
constinit const Direction* const Direction::TOP_LEFT = &DIRECTIONS[5];
constinit const Direction* const Direction::TOP_RIGHT = &DIRECTIONS[6];
constinit const Direction* const Direction::BOTTOM_LEFT = &DIRECTIONS[7];
constinit const Direction* const Direction::BOTTOM_RIGHT = &DIRECTIONS[8];

std::span<const Direction* const> Direction::normal() {
    static const Direction* const list[] = {TOP, BOTTOM, LEFT, RIGHT};
    return list;
}

std::span<const Direction* const> Direction::diagonal() {
    static const Direction* const list[] = {TOP_LEFT, TOP_RIGHT, BOTTOM_LEFT, BOTTOM_RIGHT};
    return list;
}

std::span<const Direction* const> Direction::secondary(const Direction* fall) {
    static const Direction* const up[] = {TOP_LEFT, TOP_RIGHT};
    static const Direction* const down[] = {BOTTOM_LEFT, BOTTOM_RIGHT};
    static const Direction* const left[] = {TOP_LEFT, BOTTOM_LEFT};
    static const Direction* const right[] = {TOP_RIGHT, BOTTOM_RIGHT};
    // Whatever is not TOP, LEFT or RIGHT gets the lower pair, so BOTTOM needs no test of its own.
    return fall == TOP ? up : fall == LEFT ? left : fall == RIGHT ? right : down;
}

std::span<const Direction* const> Direction::directions() {
    static const Direction* const list[] = {TOP, TOP_RIGHT, RIGHT, BOTTOM_RIGHT, BOTTOM, BOTTOM_LEFT, LEFT, TOP_LEFT};
    return list;
}

double Direction::realRotation() const {
    // As y grows downwards, BOTTOM (0, 1) gives pi / 2 and TOP gives -pi / 2. EMPTY gives 0, the
    // same as RIGHT.
    return std::atan2(y, x);
}

double Direction::rotation() const {
    return realRotation() - std::numbers::pi / 2;
}

std::string Direction::key() const {
    return fmt::format("{}{}", x, y);
}

std::string Direction::toString() const {
    return fmt::format("Direstion: {}", name);
}

const Direction* Direction::getDirection(int dx, int dy) {
    // (3, 0) gives RIGHT, but (3, 1) gives null although its signs would name BOTTOM_RIGHT.
    return dx != 0 && dy != 0 ? nullptr : getDirectionDiagonal(dx, dy);
}

const Direction* Direction::getDirectionDiagonal(int dx, int dy) {
    return getByCoords(sign(dx), sign(dy));
}

const Direction* Direction::getByCoords(int x, int y) {
    // Computed at compile time and indexed by the step plus 1, so TOP (0, -1) lies at [1][0]. The
    // middle entry stays null, because MOVING leaves out EMPTY.
    static constexpr auto BY_STEP = [] {
        std::array<std::array<const Direction*, 3>, 3> table{};
        for (const Direction& direction : MOVING) {
            table[static_cast<size_t>(direction.x + 1)][static_cast<size_t>(direction.y + 1)] = &direction;
        }
        return table;
    }();
    // Only -1, 0 and 1 equal their own sign, so this test also keeps both indices within the
    // table.
    return x == sign(x) && y == sign(y) ? BY_STEP[static_cast<size_t>(x + 1)][static_cast<size_t>(y + 1)] : nullptr;
}

const Direction* Direction::getDirectionByName(std::string_view directionName) {
    for (const Direction& direction : MOVING) {
        if (direction.name == directionName) {
            return &direction;
        }
    }
    return nullptr;
}

const Direction* Direction::getDirectionByAngle(Point from, Point to) {
    struct Sector {
        const Direction* direction;
        double end;  // the clockwise angle from "up" at which the sector ends, in multiples of pi
    };
    // TOP is listed twice because its sector lies on both sides of angle 0. A step of (1, 0) has
    // the angle 0.5 pi and falls into RIGHT; two equal points have the angle pi and give BOTTOM.
    static const Sector sectors[] = {{TOP, 0.25}, {RIGHT, 0.75}, {BOTTOM, 1.25}, {LEFT, 1.75}, {TOP, 2}};

    // The clockwise angle from "up". An angle on the border of two sectors belongs to the first one.
    const auto angle = static_cast<float>(std::numbers::pi - std::atan2(to.x - from.x, to.y - from.y));
    for (const Sector& sector : sectors) {
        if (angle <= static_cast<float>(std::numbers::pi * sector.end)) {
            return sector.direction;
        }
    }
    return nullptr;
}

const Direction* Direction::rotateByAngel(const Direction* direction, double radians) {
    const double x = std::cos(radians) * direction->x - std::sin(radians) * direction->y;
    const double y = std::sin(radians) * direction->x + std::cos(radians) * direction->y;
    // Adding 0.5 before floor() rounds to the nearest step. TOP turned by pi / 4 is about (0.71,
    // -0.71), which becomes (1, -1), TOP_RIGHT.
    return getDirectionDiagonal(static_cast<int>(std::floor(x + 0.5)), static_cast<int>(std::floor(y + 0.5)));
}

bool Direction::canMoveDiagonal(const Direction* moveDirection, const Direction* a, const Direction* b) {
    // A sum of 0 is never against the move. For BOTTOM (0, 1), the pair BOTTOM and LEFT sums to
    // (-1, 1) and is refused on the x axis, while BOTTOM and RIGHT passes.
    const auto against = [](int sum, int move) { return sum != 0 && (sum < 0) != (move < 0); };
    return !against(a->x + b->x, moveDirection->x) && !against(a->y + b->y, moveDirection->y);
}

}  // namespace game::match3
