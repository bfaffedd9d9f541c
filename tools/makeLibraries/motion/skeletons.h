// What the game's readers take, made of what moves on the board.
#pragma once

#include "platform/base/Value.h"
#include "tools/makeLibraries/motion/Motion.h"
#include "tools/makeLibraries/pictures/Drawings.h"

namespace game::tools {

Value describeSkeletons(std::string_view name, const Motion& motion, const Drawings& drawings);

/// Which armature plays which animations, by the names that the game asks for: effects, or all else.
Value describeClips(const Motion& motion, bool effects);

}  // namespace game::tools
