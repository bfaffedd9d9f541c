// Moments of an animation side by side, to judge it by.
#pragma once

#include "Drawings.h"
#include "Motion.h"
#include "platform/base/Bytes.h"

namespace game::tools {

/// As a PNG file.
Bytes drawContactSheet(const Armature& armature, const Animation& animation, Drawings& drawings);

}  // namespace game::tools
