/*
 * Approximates an ellipse by corners at equal angles for drawing, whereas contains() and area()
 * use the exact curve. A point slightly beyond a drawn side can therefore still be inside.
 */
#include "display/drawing/geometry/Ellipse.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/base/Numbers.h"

namespace game::display::geometry {

namespace {

constexpr float PI = std::numbers::pi_v<float>;
constexpr int MOST_SIDES = 0xFFFF;  // as many as a mesh can hold

}  // namespace

Ellipse::Ellipse(float x, float y, float radiusX, float radiusY, int numSides)
    : _center{x, y}, _radiusX(radiusX), _radiusY(radiusY) {
    // Radii of 50 and 50 give about 78 sides; radii of 2 and 2 give about 3, which is raised to 6.
    const int sides = std::clamp(numSides < 0 ? toInt((radiusX + radiusY) * PI * 0.25F) : numSides, 6, MOST_SIDES);
    std::vector<Point> vertices;
    for (int i = 0; i < sides; ++i) {
        const float angle = 2 * PI * static_cast<float>(i) / static_cast<float>(sides);
        vertices.push_back({std::cos(angle) * radiusX + x, std::sin(angle) * radiusY + y});
    }
    Polygon::addVertices(vertices);
}

bool Ellipse::contains(Point point) const {
    const float x = (point.x - _center.x) / _radiusX;
    const float y = (point.y - _center.y) / _radiusY;
    return x * x + y * y <= 1;
}

Polygon::Triangles Ellipse::triangulate() const {
    Triangles result;
    // A fan around corner 0 works because the outline is convex: 6 corners give 4 triangles.
    for (int i = 2; i < numVertices(); ++i) {
        result.insert(result.end(), {0, static_cast<engine::Mesh::Index>(i - 1), static_cast<engine::Mesh::Index>(i)});
    }
    return result;
}

float Ellipse::area() const {
    return PI * _radiusX * _radiusY;
}

}  // namespace game::display::geometry
