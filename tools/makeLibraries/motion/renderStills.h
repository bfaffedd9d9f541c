// Icons made of the first frames of animations, so that screens can show the board's and the farm's art without a copy
// of it.
#pragma once

#include <filesystem>
#include <map>
#include <string>

#include "tools/makeLibraries/pictures/Bitmap.h"

namespace game::tools {

/// A square picture with a side of `size` pixels for each line of a *.stills file, from the drawings and *.motion files
/// in and below the file's folder. A line is `PICTURE ANIMATION`, or `PICTURE ANIMATION ANIMATION` for two things that
/// overlap; an animation may be written ARMATURE.ANIMATION. Throws std::runtime_error for a malformed line and an
/// unknown animation.
std::map<std::string, Bitmap> renderStills(const std::filesystem::path& file, int size);

}  // namespace game::tools
