#pragma once

#include <cmath>

#include "platform/geom/Point.h"

namespace game::tools {

/// A point or a direction in the space above the farm, seen from the front corner of a footprint. A tile is 100 long.
struct Spot {
    float left = 0;   ///< away from the viewer along the left wall
    float right = 0;  ///< away from the viewer along the right wall
    float up = 0;

    Point onScreen() const { return {0.75F * (right - left), -0.25F * (left + right) - up}; }

    Spot operator+(Spot other) const { return {left + other.left, right + other.right, up + other.up}; }
    Spot operator-(Spot other) const { return *this + other * -1; }
    Spot operator*(float factor) const { return {left * factor, right * factor, up * factor}; }

    float dot(Spot other) const { return left * other.left + right * other.right + up * other.up; }
    Spot cross(Spot other) const {
        return {right * other.up - up * other.right, up * other.left - left * other.up,
                left * other.right - right * other.left};
    }
    float length() const { return std::sqrt(dot(*this)); }
    Spot normalized() const { return *this * (1 / length()); }
};

}  // namespace game::tools
