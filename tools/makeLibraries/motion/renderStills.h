// Icons made of the first frames of animations, so that screens can show the board's art without a copy of it.
#pragma once

#include <filesystem>

#include "tools/makeLibraries/pictures/Atlas.h"

namespace game::tools {

/// Renders the lines of the folder's *.stills files from the drawings and *.motion files in and below it. A line is
/// `PICTURE ANIMATION`, or `PICTURE ANIMATION ANIMATION` for two things that overlap. Each picture is scaled to fill a
/// square of 84 units. Throws std::runtime_error for a malformed line and an unknown animation.
Atlas renderStills(const std::filesystem::path& folder);

}  // namespace game::tools
