/*
 * Checks the frozen flag before corners are reversed, added or replaced, so a frozen polygon
 * throws while still unchanged. A further method that changes corners would need the same check.
 */
#include "display/drawing/geometry/ImmutablePolygon.h"

#include <stdexcept>

namespace game::display::geometry {

void ImmutablePolygon::checkFrozen() const {
    if (frozen) {
        throw std::logic_error(className() + " cannot be modified. Call 'clone' to create a mutable copy.");
    }
}

void ImmutablePolygon::reverse() {
    checkFrozen();
    Polygon::reverse();
}

void ImmutablePolygon::addVertices(const std::vector<Point>& vertices) {
    checkFrozen();
    Polygon::addVertices(vertices);
}

void ImmutablePolygon::setVertex(int index, Point vertex) {
    checkFrozen();
    Polygon::setVertex(index, vertex);
}

}  // namespace game::display::geometry
