#pragma once

#include "platform/engine/Transform.h"
#include "platform/geom/Matrix.h"

namespace game::display {

/// Takes a matrix apart into what a node of the scene can hold. A skew is lost; the rotation then stays as it was.
class MatrixHelper {
public:
    void setMatrix(const Matrix& matrix);

    /// Whether two numbers differ by less than epsilon.
    static bool isEquivalent(float a, float b, float epsilon) { return a - epsilon < b && b < a + epsilon; }

    engine::Vec2 translate;  ///< y up, as in the scene
    engine::Vec2 scale{1, 1};
    float rotation = 0;  ///< radians, clockwise
};

}  // namespace game::display
