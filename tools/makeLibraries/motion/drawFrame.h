#pragma once

#include <cairo.h>

#include "tools/makeLibraries/motion/Motion.h"
#include "tools/makeLibraries/pictures/Drawings.h"

namespace game::tools {

/// Draws one moment of an animation around the context's origin. The armature's pictures must have been rendered.
void drawFrame(cairo_t* context, const Armature& armature, const Animation& animation, double frame,
               const Drawings& drawings);

}  // namespace game::tools
