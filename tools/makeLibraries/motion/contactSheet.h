// Moments of an animation side by side, to judge it by.
#pragma once

#include "tools/makeLibraries/motion/Motion.h"
#include "tools/makeLibraries/pictures/Drawings.h"

namespace game::tools {

/// The armature's pictures must have been rendered.
Bitmap drawContactSheet(const Armature& armature, const Animation& animation, const Drawings& drawings);

}  // namespace game::tools
