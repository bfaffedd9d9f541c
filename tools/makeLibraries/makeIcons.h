#pragma once

#include <filesystem>

#include "tools/makeLibraries/Job.h"

namespace game::tools {

/// Makes PNG files of the icons in a *.icons.svg, which all fill the drawing's view box:
///
///     <g files="small/%.png 128 big/%.png 256">    each path with its width in pixels
///       <g id="good-wheat"> ... </g>               the percent sign stands for what follows the id's first hyphen
///     </g>
///
/// Throws std::runtime_error for a malformed list and for two icons with one path.
FileMap makeIcons(const std::filesystem::path& file, Output& output);

}  // namespace game::tools
