#pragma once

#include <string>
#include <vector>

#include "animation/TarnFactory.h"
#include "display/tree/Sprite.h"
#include "platform/base/ClassInfo.h"

namespace game::animation {

struct ClipSettings {
    Value additionalArguments = {};
    /// All when empty.
    std::vector<std::string> animationsList = {};
    bool isMesh = false;
};

/// An animated figure.
class SkeletalAnimationClip : public display::Sprite {
public:
    static const ClassInfo& info() {
        static const ClassInfo info =
            ClassInfo::of<SkeletalAnimationClip, display::Sprite>("animation.SkeletalAnimationClip");
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }

    /// False when the factory can't make such a figure.
    bool initialize(const Ref<TarnFactory>& /*factory*/, std::string_view /*skeletonName*/,
                    const ClipSettings& /*settings*/) {
        notBuiltYet("animated figures");
        return false;
    }
};

}  // namespace game::animation
