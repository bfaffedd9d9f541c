// Icons made of the first frames of animations, so that screens can show the board's art without a copy of it.
#pragma once

#include <filesystem>

#include "tools/makeLibraries/pictures/Atlas.h"

namespace game::tools {

/// Adds a picture to the atlas for each line of a *.stills file, from the drawings and *.motion files in and below the
/// file's folder. A line is `PICTURE ANIMATION`, or `PICTURE ANIMATION ANIMATION` for two things that overlap. Each
/// picture fills a square of 84 units. Throws std::runtime_error for a malformed line and an unknown animation.
void renderStills(const std::filesystem::path& file, Atlas& atlas);

}  // namespace game::tools
