/*
 * A pair of floats that serves as a position and as a vector; its operators take copies and return
 * new points.
 */
#pragma once

namespace game {

struct Point {
    float x = 0;
    float y = 0;

    float length() const;
    static float distance(Point a, Point b);
    /// Between b (factor 0) and a (factor 1).
    static Point interpolate(Point a, Point b, float factor);

    friend Point operator+(Point a, Point b) { return {a.x + b.x, a.y + b.y}; }
    friend Point operator-(Point a, Point b) { return {a.x - b.x, a.y - b.y}; }
    friend Point operator*(Point a, float factor) { return {a.x * factor, a.y * factor}; }
    // Compares exactly, without a tolerance for rounding.
    friend bool operator==(Point, Point) = default;
};

}  // namespace game
