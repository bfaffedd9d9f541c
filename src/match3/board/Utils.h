#pragma once

#include <string>
#include <string_view>

#include "platform/geom/Point.h"

namespace game::match3 {

/// Small things that boards, their views and the reports on them share.
struct Utils {
    Utils() = delete;

    /// Nearer than this, numbers count as equal.
    static constexpr float EPSILON = 0.0001f;
    static bool compareNumber(float a, float b) { return a - EPSILON < b && b < a + EPSILON; }

    /// By chance, but not by that of a level.
    static float randRange(float lower, float upper);

    static float gradToRad(float grad);
    static float radToGrad(float rad);
    /// Radians from the right, clockwise, of the way from a to b.
    static float getAngle(Point a, Point b);

    /// Seconds to a multiple of 5; up from more than 2 above one.
    static float round5(float loadSec);
    /// Cuts a number off behind so many decimals, at least one.
    static float numberRoundTo(float input, int charAfterDot);

    /// The year in a date whose parts may come in any order: the first part of four characters; 0 for none.
    static int getYearSocial(std::string_view input, std::string_view delimetr);

    /// 36 characters, written like a random identifier of version 4.
    static std::string uuid();
};

}  // namespace game::match3
