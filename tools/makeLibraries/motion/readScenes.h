#pragma once

#include "tools/makeLibraries/motion/Motion.h"

namespace game::tools {

/// An armature for each scene of a *.scenes file, put together from the given armatures; docs/art.md explains the
/// language. Throws std::runtime_error with the line of a mistake.
std::vector<Armature> readScenes(const std::filesystem::path& file, const std::vector<Armature>& armatures,
                                 const Drawings& drawings);

}  // namespace game::tools
