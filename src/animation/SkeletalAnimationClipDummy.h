#pragma once

#include "animation/SkeletalAnimationClip.h"

namespace game::animation {

/// An animated figure that is asked for before its library is loaded.
class SkeletalAnimationClipDummy : public SkeletalAnimationClip {
public:
    SkeletalAnimationClipDummy(std::string_view /*skeletonName*/, const ClipSettings& /*settings*/) {}

    /// Shows the figure, and plays what it was last asked to. Nothing happens once it is disposed.
    void realInitialize(const Ref<TarnFactory>& /*factory*/) { notBuiltYet("figures that waited for their library"); }
};

}  // namespace game::animation
