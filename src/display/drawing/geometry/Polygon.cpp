/*
 * Keeps a closed outline as a list of corners, the last joined to the first, and computes
 * containment, triangles, convexity, crossings and area from it. Loops over edges run past the end
 * of the list and rely on around() to wrap. Orientation matters: convexity and triangulation
 * expect corners that run clockwise where y points down, which makes the cross products positive
 * and the area too.
 */
#include "display/drawing/geometry/Polygon.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <numeric>
#include <stdexcept>

#include "display/drawing/geometry/Ellipse.h"
#include "display/drawing/geometry/Rectangle.h"

namespace game::display::geometry {

namespace {

void checkNumbers(Point vertex) {
    if (!std::isfinite(vertex.x) || !std::isfinite(vertex.y)) {
        throw std::invalid_argument(fmt::format("A polygon has no corner at ({}, {})", vertex.x, vertex.y));
    }
}

float cross(Point a, Point b) {
    return a.x * b.y - a.y * b.x;
}

float dot(Point a, Point b) {
    return a.x * b.x + a.y * b.y;
}

}  // namespace

Ref<Polygon> Polygon::createCircle(float x, float y, float radius) {
    return createEllipse(x, y, radius, radius);
}

Ref<Polygon> Polygon::createEllipse(float x, float y, float radiusX, float radiusY) {
    return make<Ellipse>(x, y, radiusX, radiusY);
}

Ref<Polygon> Polygon::createRectangle(float x, float y, float width, float height) {
    return make<Rectangle>(x, y, width, height);
}

void Polygon::reverse() {
    std::ranges::reverse(_vertices);
}

void Polygon::addVertices(const std::vector<Point>& vertices) {
    // All corners are checked before the first is added, so a bad one leaves the polygon as it
    // was.
    std::ranges::for_each(vertices, checkNumbers);
    _vertices.insert(_vertices.end(), vertices.begin(), vertices.end());
}

void Polygon::setVertex(int index, Point vertex) {
    checkIndex(index);
    checkNumbers(vertex);
    _vertices[static_cast<size_t>(index)] = vertex;
}

Point Polygon::getVertex(int index) const {
    checkIndex(index);
    return _vertices[static_cast<size_t>(index)];
}

void Polygon::checkIndex(int index) const {
    if (index < 0 || index >= numVertices()) {
        throw std::out_of_range(fmt::format("Invalid index: {}", index));
    }
}

bool Polygon::contains(Point point) const {
    bool inside = false;
    for (size_t i = 0; i < _vertices.size(); ++i) {
        const Point a = _vertices[i];
        const Point b = around(i + _vertices.size() - 1);
        // Counting just one end as above makes a corner at exactly this height count once, and
        // skips level edges, which would divide by zero below.
        const bool passesHeight = (a.y < point.y) != (b.y < point.y);
        // Only crossings to the left of the point flip the result. In a square from 0 to 10, the
        // point (5, 5) has one at x 0 and none at x 10 that counts, so it is inside.
        if (passesHeight && a.x + (point.y - a.y) / (b.y - a.y) * (b.x - a.x) < point.x) {
            inside = !inside;
        }
    }
    return inside;
}

/// Ear clipping: cuts off one corner after another whose triangle contains no other vertex.
Polygon::Triangles Polygon::triangulate() const {
    Triangles result;
    if (_vertices.size() < 3) {
        return result;
    }
    Triangles rest(_vertices.size());
    std::iota(rest.begin(), rest.end(), engine::Mesh::Index{0});

    const auto cornerAt = [&](size_t i) { return _vertices[rest[i % rest.size()]]; };
    const auto canBeCut = [&](size_t i) {
        const Point a = cornerAt(i);
        const Point b = cornerAt(i + 1);
        const Point c = cornerAt(i + 2);
        if (!isConvexTriangle(a, b, c)) {
            return false;
        }
        // Goes through all remaining corners except the three of the triangle itself.
        for (size_t other = i + 3; other < i + rest.size(); ++other) {
            if (isPointInTriangle(cornerAt(other), a, b, c)) {
                return false;
            }
        }
        return true;
    };
    const auto addTriangle = [&](size_t i) {
        for (const size_t corner : {i, i + 1, i + 2}) {
            result.push_back(rest[corner % rest.size()]);
        }
    };

    // Starts over after each cut, since it can make an earlier corner cuttable. A full round
    // without a cut ends the loop, so it can't run forever.
    for (size_t i = 0; i < rest.size() && rest.size() > 3;) {
        if (canBeCut(i)) {
            addTriangle(i);
            // Removes the tip of the cut triangle: a square 0 1 2 3 yields 0 1 2 and leaves 0 2 3
            // for the last triangle.
            rest.erase(rest.begin() + static_cast<ptrdiff_t>((i + 1) % rest.size()));
            i = 0;
        } else {
            ++i;
        }
    }
    addTriangle(0);
    return result;
}

bool Polygon::isSimple() const {
    const size_t count = _vertices.size();
    for (size_t i = 0; i < count; ++i) {
        // Skips the edges on both sides of edge i, because they share a corner with it and would
        // count as crossing. With four corners, edge 0 is compared with edge 2 only.
        for (size_t j = i + 2; j + 1 < i + count; ++j) {
            if (areVectorsIntersecting(around(i), around(i + 1), around(j), around(j + 1))) {
                return false;
            }
        }
    }
    return true;
}

bool Polygon::isConvex() const {
    for (size_t i = 0; i < _vertices.size() && _vertices.size() > 2; ++i) {
        if (!isConvexTriangle(around(i), around(i + 1), around(i + 2))) {
            return false;
        }
    }
    return true;
}

float Polygon::area() const {
    float twice = 0;
    for (size_t i = 0; i < _vertices.size(); ++i) {
        // Corners (0, 0), (4, 0) and (4, 3) add 0, 12 and 0, so the area is 6. The opposite
        // orientation gives -6.
        twice += cross(around(i), around(i + 1));
    }
    return twice / 2;
}

std::string Polygon::toString() const {
    std::string text = "[Polygon \n";
    for (size_t i = 0; i < _vertices.size(); ++i) {
        const Point vertex = _vertices[i];
        text += fmt::format("  [Vertex {}: x={}, y={}]", i, vertex.x, vertex.y);
        text += i + 1 < _vertices.size() ? ",\n" : "\n";
    }
    return text + "]";
}

bool Polygon::isConvexTriangle(Point a, Point b, Point c) {
    // Zero passes too, so corners on a straight line count as convex and can be cut off.
    return cross(b - a, c - b) >= 0;
}

bool Polygon::isPointInTriangle(Point p, Point a, Point b, Point c) {
    const Point e = c - a;
    const Point f = b - a;
    const Point g = p - a;
    const float inverse = 1 / (dot(e, e) * dot(f, f) - dot(e, f) * dot(e, f));
    const float u = (dot(f, f) * dot(e, g) - dot(e, f) * dot(f, g)) * inverse;
    const float w = (dot(e, e) * dot(f, g) - dot(e, f) * dot(e, g)) * inverse;
    // u and w are the shares of the sides towards c and b. For a (0, 0), b (4, 0), c (0, 4) and p
    // (1, 1), both are 0.25. The sides that meet in a belong to the triangle, the one opposite
    // doesn't.
    return u >= 0 && w >= 0 && u + w < 1;
}

bool Polygon::areVectorsIntersecting(Point a, Point b, Point c, Point d) {
    const Point ab = b - a;
    const Point cd = d - c;
    const float denominator = cross(ab, cd);
    // Parallel segments never count as intersecting, even when they overlap.
    if (denominator == 0) {
        return false;
    }
    const float alongCd = cross(c - a, ab) / denominator;
    const float alongAb = cross(c - a, cd) / denominator;
    // Both shares must lie within their segments, ends included, so touching counts. The diagonals
    // of a square give 0.5 and 0.5.
    return alongCd >= 0 && alongCd <= 1 && alongAb >= 0 && alongAb <= 1;
}

}  // namespace game::display::geometry
