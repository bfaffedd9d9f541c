#pragma once

#include <vector>

#include "platform/base/Object.h"
#include "platform/engine/Mesh.h"
#include "platform/geom/Point.h"

namespace game::display::geometry {

/// A shape by its corners, in order, with y downwards. Clockwise ones are filled whole, others only in part.
///
/// NaN coordinates throw std::invalid_argument, and wrong indices std::out_of_range.
class Polygon : public Object {
public:
    using Triangles = std::vector<engine::Mesh::Index>;  ///< three corner indices for each triangle

    Polygon() = default;
    explicit Polygon(const std::vector<Point>& vertices) { Polygon::addVertices(vertices); }

    static Ref<Polygon> createCircle(float x, float y, float radius);
    static Ref<Polygon> createEllipse(float x, float y, float radiusX, float radiusY);
    static Ref<Polygon> createRectangle(float x, float y, float width, float height);

    virtual void reverse();
    virtual void addVertices(const std::vector<Point>& vertices);
    virtual void setVertex(int index, Point vertex);

    int numVertices() const { return static_cast<int>(_vertices.size()); }
    Point getVertex(int index) const;
    const std::vector<Point>& vertices() const { return _vertices; }
    /// A mutable polygon with the same corners, even if this one is frozen.
    Ref<Polygon> clone() const { return make<Polygon>(_vertices); }

    /// Uses the even-odd rule where the polygon crosses itself.
    virtual bool contains(Point point) const;
    virtual Triangles triangulate() const;

    virtual bool isSimple() const;  ///< no edge crosses another
    virtual bool isConvex() const;  ///< only valid for clockwise polygons
    virtual float area() const;     ///< negative for counterclockwise polygons

    std::string toString() const;

    static bool isConvexTriangle(Point a, Point b, Point c);
    static bool isPointInTriangle(Point p, Point a, Point b, Point c);
    /// Whether the segments a-b and c-d intersect.
    static bool areVectorsIntersecting(Point a, Point b, Point c, Point d);

private:
    /// The corner at an index that wraps around.
    Point around(size_t index) const { return _vertices[index % _vertices.size()]; }
    void checkIndex(int index) const;

    std::vector<Point> _vertices;
};

}  // namespace game::display::geometry
