/*
 * Affine matrices whose changes take effect after what is already there. Scaling and rotating go
 * through concat(), which sends both axes and the origin through the next matrix, so an earlier
 * translation is changed too: moved by 10 and then scaled by 2, tx is 20.
 */
#include "platform/geom/Matrix.h"

#include <cmath>

namespace game {

void Matrix::translate(float dx, float dy) {
    tx += dx;
    ty += dy;
}

void Matrix::scale(float sx, float sy) {
    concat({sx, 0, 0, sy, 0, 0});
}

void Matrix::rotate(float radians) {
    const float cosine = std::cos(radians);
    const float sine = std::sin(radians);
    concat({cosine, sine, -sine, cosine, 0, 0});
}

void Matrix::concat(const Matrix& next) {
    const Point x = next.deltaTransform({a, b});
    const Point y = next.deltaTransform({c, d});
    const Point origin = next.transform({tx, ty});
    *this = {x.x, x.y, y.x, y.y, origin.x, origin.y};
}

Matrix Matrix::inverted() const {
    // In doubles the products are exact: a tiny scale isn't taken for none.
    const double determinant = double{a} * d - double{b} * c;
    if (determinant == 0) {
        return {0, 0, 0, 0, -tx, -ty};
    }
    const auto divided = [determinant](double value) { return static_cast<float>(value / determinant); };
    Matrix result{divided(d), divided(-b), divided(-c), divided(a), 0, 0};
    // The inverse has to take (tx, ty) back to the origin. With a scale of 2 and tx 10 the
    // determinant is 4, and tx becomes -20 / 4 = -5.
    result.tx = divided(double{c} * ty - double{d} * tx);
    result.ty = divided(double{b} * tx - double{a} * ty);
    return result;
}

}  // namespace game
