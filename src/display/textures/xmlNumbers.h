// Numbers in the XML files that come with pictures: atlases, fonts, particles.
#pragma once

#include <pugixml.hpp>

namespace game::display {

/// The number in an attribute, or the fallback where there is no such attribute. Throws std::invalid_argument when it
/// isn't a decimal number or is beyond a billion.
float numberAttribute(pugi::xml_node element, const char* name, float fallback);

/// The same, but the attribute must be there.
float requiredNumber(pugi::xml_node element, const char* name);

}  // namespace game::display
