#pragma once

#include "display/drawing/geometry/ImmutablePolygon.h"

namespace game::display::geometry {

class Ellipse : public ImmutablePolygon {
public:
    /// Drawn with `numSides` sides, at least 6; a negative number chooses the count from the size.
    Ellipse(float x, float y, float radiusX, float radiusY, int numSides = -1);

    bool contains(Point point) const override;
    Triangles triangulate() const override;
    bool isSimple() const override { return true; }
    bool isConvex() const override { return true; }
    float area() const override;

private:
    Point _center;
    float _radiusX;
    float _radiusY;
};

}  // namespace game::display::geometry
