#pragma once

#include <optional>

#include "animation/SkeletalAnimationClip.h"

namespace game::animation {

/// A placeholder clip, created before its library is loaded. It remembers the last animation requested.
class SkeletalAnimationClipDummy : public SkeletalAnimationClip {
public:
    SkeletalAnimationClipDummy(std::string_view skeletonName, ClipSettings settings);

    /// Builds the armature and plays the last animation requested. Does nothing once the clip is disposed.
    void realInitialize(const Ref<TarnFactory>& factory);

    void gotoAndPlayFade(std::string_view animationName, float fadeInTime, float duration,
                         int playTimes = PlaySettings::OWN_PLAY_TIMES, Delegate<void()> onComplete = {}) override;
    std::string getCurrentState() const override;

private:
    struct Play {
        PlaySettings settings;
        Delegate<void()> onComplete;
    };

    ClipSettings _initSettings;
    std::optional<Play> _play;
};

}  // namespace game::animation
