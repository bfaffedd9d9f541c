#pragma once

#include <string>
#include <string_view>

#include "platform/geom/Point.h"

namespace game::match3 {

/// Small helpers shared by boards, their views and their reports.
struct Utils {
    Utils() = delete;

    /// Numbers closer than this count as equal.
    static constexpr float EPSILON = 0.0001f;
    static bool compareNumber(float a, float b) { return a - EPSILON < b && b < a + EPSILON; }

    /// A random number that doesn't use the level's seeded streams.
    static float randRange(float lower, float upper);

    static float gradToRad(float grad);
    static float radToGrad(float rad);
    /// The angle from a to b, in radians clockwise from the right.
    static float getAngle(Point a, Point b);

    /// Rounds seconds to a multiple of 5: up if the remainder is above 2.
    static float round5(float loadSec);
    /// Truncates a number to `charAfterDot` decimals, at least one.
    static float numberRoundTo(float input, int charAfterDot);

    /// The year in a date whose parts may come in any order: the first part of four characters; 0 for none.
    static int getYearSocial(std::string_view input, std::string_view delimetr);

    /// 36 characters in the format of a version 4 UUID.
    static std::string uuid();
};

}  // namespace game::match3
