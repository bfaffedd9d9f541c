#pragma once

#include "display/drawing/geometry/ImmutablePolygon.h"

namespace game::display::geometry {

/// A rectangle as a shape to draw. Unlike game::Rectangle, it includes all its edges.
class Rectangle : public ImmutablePolygon {
public:
    Rectangle(float x, float y, float width, float height);

    bool contains(Point point) const override;
    Triangles triangulate() const override { return {0, 1, 3, 1, 2, 3}; }
    bool isSimple() const override { return true; }
    bool isConvex() const override { return true; }
    float area() const override { return _width * _height; }

private:
    float _x;
    float _y;
    float _width;
    float _height;
};

}  // namespace game::display::geometry
