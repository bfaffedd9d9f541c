// 2D vectors, boxes and affine transforms.
#pragma once

#include <algorithm>
#include <iterator>

namespace game::engine {

struct Vec2 {
    float x = 0;
    float y = 0;

    friend Vec2 operator+(Vec2 a, Vec2 b) { return {a.x + b.x, a.y + b.y}; }
    friend Vec2 operator-(Vec2 a, Vec2 b) { return {a.x - b.x, a.y - b.y}; }
    friend Vec2 operator*(Vec2 a, float factor) { return {a.x * factor, a.y * factor}; }
    friend bool operator==(Vec2, Vec2) = default;
};

struct Vec4 {
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 0;

    friend bool operator==(const Vec4&, const Vec4&) = default;
};

/// A box by its corners. Empty when made without any.
struct Bounds {
    Vec2 min;
    Vec2 max;

    Vec2 size() const { return max - min; }
    void growTo(Vec2 p) {
        min = {std::min(min.x, p.x), std::min(min.y, p.y)};
        max = {std::max(max.x, p.x), std::max(max.y, p.y)};
    }
    friend bool operator==(const Bounds&, const Bounds&) = default;
};

/// The box around all points.
template <class Points>
Bounds boundsOf(const Points& points) {
    if (std::empty(points)) {
        return {};
    }
    Bounds box{*std::begin(points), *std::begin(points)};
    for (const Vec2 point : points) {
        box.growTo(point);
    }
    return box;
}

/// x' = a x + c y + tx, y' = b x + d y + ty
struct Affine {
    float a = 1;
    float b = 0;
    float c = 0;
    float d = 1;
    float tx = 0;
    float ty = 0;

    Vec2 apply(Vec2 p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    Vec2 translation() const { return {tx, ty}; }

    /// The transform that applies `inner` first, then this one.
    Affine after(const Affine& inner) const {
        return {a * inner.a + c * inner.b, b * inner.a + d * inner.b,        a * inner.c + c * inner.d,
                b * inner.c + d * inner.d, a * inner.tx + c * inner.ty + tx, b * inner.tx + d * inner.ty + ty};
    }
    friend bool operator==(const Affine&, const Affine&) = default;
};

}  // namespace game::engine
