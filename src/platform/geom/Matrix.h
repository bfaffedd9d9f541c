#pragma once

#include "platform/geom/Point.h"

namespace game {

/// x' = a x + c y + tx, y' = b x + d y + ty
struct Matrix {
    float a = 1;
    float b = 0;
    float c = 0;
    float d = 1;
    float tx = 0;
    float ty = 0;

    /// Each of these adds a step after what the matrix already does.
    void translate(float dx, float dy);
    void scale(float sx, float sy);
    void rotate(float radians);
    void concat(const Matrix& next);

    /// The inverse; for a singular matrix, all zeros except the translation.
    Matrix inverted() const;

    Point transform(Point p) const { return {a * p.x + c * p.y + tx, b * p.x + d * p.y + ty}; }
    /// Transforms a point without the translation.
    Point deltaTransform(Point p) const { return {a * p.x + c * p.y, b * p.x + d * p.y}; }

    friend bool operator==(const Matrix&, const Matrix&) = default;
};

}  // namespace game
