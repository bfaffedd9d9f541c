/*
 * Stands in for a clip whose factory is not there yet. Until the armature is built, a request to
 * play is only written down, each one replacing the last; realInitialize() then builds the
 * armature and repeats the request that is left. From then on calls go straight to the base class.
 */
#include "animation/SkeletalAnimationClipDummy.h"

namespace game::animation {

SkeletalAnimationClipDummy::SkeletalAnimationClipDummy(std::string_view skeletonName, ClipSettings settings)
    : _initSettings(std::move(settings)) {
    setName(skeletonName);
}

void SkeletalAnimationClipDummy::realInitialize(const Ref<TarnFactory>& factory) {
    // A disposed clip is ruled out before anything is built. If building fails, the request is
    // kept for another attempt.
    if (disposed() || !initialize(factory, std::string(name()), _initSettings) || !_play) {
        return;
    }
    // Taken out of the member, so a further call doesn't play it again.
    const Play play = *std::exchange(_play, {});
    // The clip is ready by now, so this call reaches the base class instead of being noted once
    // more.
    gotoAndPlayFade(std::string(animationName()), play.settings.fadeInTime, play.settings.duration,
                    play.settings.playTimes, play.onComplete);
}

void SkeletalAnimationClipDummy::gotoAndPlayFade(std::string_view animationName, float fadeInTime, float duration,
                                                 int playTimes, Delegate<void()> onComplete) {
    if (isReallyReady()) {
        SkeletalAnimationClip::gotoAndPlayFade(animationName, fadeInTime, duration, playTimes, std::move(onComplete));
        return;
    }
    setAnimationName(animationName);
    _play = Play{{.fadeInTime = fadeInTime, .duration = duration, .playTimes = playTimes}, std::move(onComplete)};
}

std::string SkeletalAnimationClipDummy::getCurrentState() const {
    return isReallyReady() ? SkeletalAnimationClip::getCurrentState() : animationName();
}

}  // namespace game::animation
