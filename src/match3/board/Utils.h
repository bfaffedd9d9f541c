// Small things that boards, their views and the reports on them share. What the standard library or Point has is not
// here again.
#pragma once

#include <string>
#include <string_view>

#include "platform/geom/Point.h"

namespace game::match3::utils {

/// Nearer than this, numbers count as equal.
inline constexpr float EPSILON = 0.0001f;
bool compareNumber(float a, float b);

/// By chance, but not by that of a level.
float randRange(float lower, float upper);

float gradToRad(float grad);
float radToGrad(float rad);
/// Radians from the right, clockwise, of the way from a to b.
float getAngle(Point a, Point b);

/// With zeros in front, at least so many characters.
std::string intToStr(int value, int minLength);
/// Seconds to a multiple of 5; up from more than 2 above one.
float round5(float loadSec);
/// Cuts a number off behind so many decimals, at least one.
float numberRoundTo(float input, int charAfterDot);

/// The year in a date whose parts may come in any order: the first part of four characters; 0 for none.
int getYearSocial(std::string_view input, std::string_view delimetr);

/// 36 characters, written like a random identifier of version 4.
std::string uuid();

}  // namespace game::match3::utils
