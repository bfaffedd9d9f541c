#pragma once

#include <optional>

#include "animation/SkeletalAnimationClip.h"

namespace game::animation {

/// An animated figure that is asked for before its library is loaded. It remembers what it was last told to play.
class SkeletalAnimationClipDummy : public SkeletalAnimationClip {
public:
    SkeletalAnimationClipDummy(std::string_view skeletonName, ClipSettings settings);

    /// Shows the figure, and plays what it was last asked to. Nothing happens once it is disposed.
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
