// Reads the attributes of iso shapes. All functions throw std::runtime_error for a word that is no number.
#pragma once

#include <pugixml.hpp>
#include <string_view>
#include <vector>

#include "tools/makeLibraries/iso/Spot.h"

namespace game::tools {

/// Numbers that are separated by commas or spaces.
std::vector<float> readNumbers(std::string_view text);
/// LEFT,RIGHT,UP; what is left out at the end is 0.
Spot readSpot(std::string_view word);
/// Spots that are separated by spaces.
std::vector<Spot> readSpots(std::string_view words);

inline std::string_view wordOf(pugi::xml_node shape, const char* attribute, const char* otherwise = "") {
    return shape.attribute(attribute).as_string(otherwise);
}

}  // namespace game::tools
