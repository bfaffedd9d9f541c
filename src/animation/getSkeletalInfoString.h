#pragma once

#include <string>
#include <string_view>

namespace game::animation {

class SkeletalAnimationClip;

/// For debugging: the names of the animations of the clip's armature, one on each line behind the prefix. Empty for a
/// clip without an armature.
std::string getSkeletalInfoString(const SkeletalAnimationClip& clip, std::string_view linePrefix = {});

}  // namespace game::animation
