#pragma once

#include "display/drawing/geometry/Polygon.h"

namespace game::display::geometry {

/// A polygon that can be frozen against changes.
class ImmutablePolygon : public Polygon {
public:
    using Polygon::Polygon;

    bool frozen = false;  ///< from then on, each attempt to change the corners throws std::logic_error

    void reverse() override;
    void addVertices(const std::vector<Point>& vertices) override;
    void setVertex(int index, Point vertex) override;

private:
    void checkFrozen() const;
};

}  // namespace game::display::geometry
