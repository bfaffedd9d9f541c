#pragma once

#include <pugixml.hpp>

namespace game::tools {

/// Replaces the shapes in the farm's projection (<block>, <round>, <slab>, <beam>, <plane>) and the attributes "spots"
/// and "repeat" below the element by plain SVG. docs/art.md explains them. Throws std::runtime_error for a mistake.
void expandIsoShapes(pugi::xml_node parent);

}  // namespace game::tools
