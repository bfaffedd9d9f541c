/*
 * Draws polygons and bands that lie in space as flat SVG paths. Outlines are projected with
 * Spot::onScreen; textures and details are instead drawn in the polygon's own plane, whose axes
 * Plane finds, and an SVG matrix puts them on the screen. Shapes are appended in call order, so
 * later ones cover earlier ones.
 */
#include "tools/makeLibraries/iso/IsoPainter.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace game::tools {

namespace {

/// The axes in which a polygon's texture and details are drawn.
struct Plane {
    explicit Plane(const Polygon& polygon)
        : origin((polygon.at(0) + polygon.at(1)) * 0.5F), across((polygon[1] - polygon[0]).normalized()) {
        const Spot inwards = polygon.at(2) - origin;
        // Removes the part of `inwards` that runs along the edge and reverses the rest. For
        // corners 0,0,0 and 0,100,0 and 0,100,50, `inwards` is 0,50,50 and `down` becomes 0,0,-1.
        // The three corners must not be on one line, or there is no direction left.
        down = (across * inwards.dot(across) - inwards).normalized();
    }

    std::string matrix() const {
        const Point x = across.onScreen();
        const Point y = down.onScreen();
        return fmt::format("matrix({:.4f} {:.4f} {:.4f} {:.4f} {:.1f} {:.1f})", x.x, x.y, y.x, y.y, origin.onScreen().x,
                           origin.onScreen().y);
    }

    /// The normal of the side that the viewer sees.
    Spot normal() const {
        // onScreen maps this direction to the single point 0,0, so it is the line of sight.
        constexpr Spot TO_THE_VIEWER{-1, -1, 0.5F};
        const Spot either = across.cross(down);
        return either.dot(TO_THE_VIEWER) < 0 ? either * -1 : either;
    }

    Spot origin;
    Spot across;
    Spot down;
};

std::string closedPath(const std::vector<Point>& corners) {
    std::string data;
    for (const Point corner : corners) {
        data += fmt::format("{}{:.1f} {:.1f}", data.empty() ? 'M' : 'L', corner.x, corner.y);
    }
    return data + "Z";
}

}  // namespace

pugi::xml_node IsoPainter::path(const std::string& data, std::string_view paint) const {
    // A node is a handle: appending through a copy changes the same element, so the method can be
    // const.
    pugi::xml_node shape = pugi::xml_node(_target).append_child("path");
    shape.append_attribute("d") = data.c_str();
    shape.append_attribute("class") = std::string(paint).c_str();
    return shape;
}

pugi::xml_node IsoPainter::fill(const Polygon& polygon, std::string_view paint) const {
    std::vector<Point> corners;
    for (const Spot corner : polygon) {
        corners.push_back(corner.onScreen());
    }
    return path(closedPath(corners), paint);
}

void IsoPainter::cover(const Polygon& polygon, std::string_view texture, const Polygon& axes, float offset) const {
    Plane plane(axes);
    if (!texture.empty()) {
        plane.origin = plane.origin + plane.down * offset;
        std::vector<Point> corners;
        for (const Spot corner : polygon) {
            // Given in the plane's own axes, because a pattern follows the transform of its shape.
            corners.push_back({(corner - plane.origin).dot(plane.across), (corner - plane.origin).dot(plane.down)});
        }
        pugi::xml_node shape = path(closedPath(corners), "flat");
        shape.append_attribute("fill") = fmt::format("url(#t-{})", texture).c_str();
        shape.append_attribute("transform") = plane.matrix().c_str();
    }
    const Spot normal = plane.normal();
    // A wall along `right` faces -1,0,0 and is darkened by 0.27, a level top is lightened by 0.1,
    // and a wall along `left` stays as it is.
    const float light = 0.27F * normal.left + 0.1F * normal.up;
    if (std::abs(light) > 0.01F) {
        pugi::xml_node shape = fill(polygon, "flat");
        shape.append_attribute("fill") = light > 0 ? "#fffbd8" : "#3a1650";
        shape.append_attribute("fill-opacity") = fmt::format("{:.2f}", std::abs(light)).c_str();
    }
}

void IsoPainter::decorate(const Polygon& polygon, pugi::xml_node details) const {
    if (details) {
        pugi::xml_node group = pugi::xml_node(_target).append_copy(details);
        group.set_name("g");
        group.append_attribute("transform") = Plane(polygon).matrix().c_str();
    }
}

void IsoPainter::beam(const std::vector<Spot>& through, float width, std::string_view paint) const {
    const size_t count = through.size();
    std::vector<Point> outline(2 * count);
    for (size_t i = 0; i < count; ++i) {
        // The direction at a spot runs from its predecessor to its successor; an end stands in for
        // the neighbour it lacks.
        const Point along = (through[std::min(i + 1, count - 1)] - through[i > 0 ? i - 1 : 0]).onScreen();
        // For `along` 30,40 and a width of 10, the share is 0.1 and `aside` is -4,3, which is 5
        // long. The two spots must differ on the screen, as their distance is the divisor.
        const float share = width / 2 / std::hypot(along.x, along.y);
        const Point aside{-along.y * share, along.x * share};
        outline[i] = through[i].onScreen() + aside;
        // Filled from the back, so that the outline returns along the other side without crossing
        // itself.
        outline[2 * count - 1 - i] = through[i].onScreen() - aside;
    }
    path(closedPath(outline), paint);
}

}  // namespace game::tools
