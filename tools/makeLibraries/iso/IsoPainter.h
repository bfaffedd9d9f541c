#pragma once

#include <pugixml.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "tools/makeLibraries/iso/Spot.h"

namespace game::tools {

/// A flat polygon. Its first two corners are the ends of its lower edge, the left one on the screen first.
using Polygon = std::vector<Spot>;

/// Appends SVG shapes for things in space to an element. A paint is a CSS class; a texture is the pattern "t-NAME".
class IsoPainter {
public:
    explicit IsoPainter(pugi::xml_node target) : _target(target) {}

    pugi::xml_node fill(const Polygon& polygon, std::string_view paint) const;
    /// Lays a texture (unless it is empty) and the light for its direction on a polygon. The texture begins `offset`
    /// below the lower edge.
    void cover(const Polygon& polygon, std::string_view texture, float offset = 0) const {
        cover(polygon, texture, polygon, offset);
    }
    /// The same with a texture that is aligned with the lower edge of `axes`, a polygon in the same plane.
    void cover(const Polygon& polygon, std::string_view texture, const Polygon& axes, float offset = 0) const;
    /// Copies the children of `details` into the polygon's plane, with their origin in the middle of its lower edge.
    void decorate(const Polygon& polygon, pugi::xml_node details) const;
    /// A band of even width on the screen.
    void beam(const std::vector<Spot>& through, float width, std::string_view paint) const;
    pugi::xml_node path(const std::string& data, std::string_view paint) const;

private:
    pugi::xml_node _target;
};

}  // namespace game::tools
