// The shorthands that drawings may use besides plain SVG and the farm's shapes (iso/expandIsoShapes.h).
//
//     <include file="art/scenery/plants.svg"/>
//         Makes the elements and styles of another drawing available, without showing them. The path is tried from the
//         drawing's folder and then from each folder above it.
//     <curve through="0,0 40,90 120,60" .../>
//         A smooth <path> through the points; with a last word "close", a loop.
//     <props> <use href="#tree" at="120,300 200,340,1.5 80,500,-1"/> ... </props>
//         A copy of each child at each of its places X,Y[,SCALE]; a negative scale mirrors. Lower copies cover higher
//         ones.
#pragma once

#include <filesystem>
#include <pugixml.hpp>
#include <string_view>
#include <vector>

#include "platform/geom/Point.h"

namespace game::tools {

/// One word X,Y[,SCALE][*] of an attribute.
struct Place {
    Point point;
    float scale = 1;
    bool isMarked = false;  ///< by the asterisk
};

/// Throws std::runtime_error for a word that is no place.
std::vector<Place> readPlaces(std::string_view words);

/// Reads an SVG file and replaces its shorthands. Throws std::runtime_error with the file's name.
void loadDrawing(const std::filesystem::path& file, pugi::xml_document& document);

/// The files, followed by all that the drawings among them include, directly or not.
std::vector<std::filesystem::path> withIncludedFiles(std::vector<std::filesystem::path> files);

}  // namespace game::tools
