/*
 * Gives the base class the four corners, clockwise from the top left, and keeps the origin and
 * size so contains() needs just four comparisons.
 */
#include "display/drawing/geometry/Rectangle.h"

namespace game::display::geometry {

Rectangle::Rectangle(float x, float y, float width, float height)
    : ImmutablePolygon({{x, y}, {x + width, y}, {x + width, y + height}, {x, y + height}}),
      _x(x),
      _y(y),
      _width(width),
      _height(height) {}

bool Rectangle::contains(Point point) const {
    return point.x >= _x && point.x <= _x + _width && point.y >= _y && point.y <= _y + _height;
}

}  // namespace game::display::geometry
