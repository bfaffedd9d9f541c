#pragma once

#include "animation/TarnFactory.h"
#include "display/tree/Sprite.h"
#include "platform/base/ClassInfo.h"
#include "platform/base/Delegate.h"

namespace game::animation {

struct ClipSettings {
    Value additionalArguments = {};
    /// All when empty.
    std::vector<std::string> animationsList = {};
    bool isMesh = false;
};

/// An animated figure as views show it: it advances by itself while it plays.
///
/// Without its figure, before initialize() and after destroy(), it plays nothing and answers 0, false or null.
class SkeletalAnimationClip : public display::Sprite, public tween::IAnimatable {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    SkeletalAnimationClip() { touchGroup = true; }

    /// False when the factory can't make such a figure, or is missing itself.
    virtual bool initialize(const Ref<TarnFactory>& factory, std::string_view skeletonName,
                            const ClipSettings& settings = {});
    bool isReallyReady() const { return _isReallyReady; }

    /// Plays so many times, 0 for ever, or as often as the animation itself says. Without a name it is the first
    /// animation. The callback comes once, after the first pass; a later call replaces it.
    void gotoAndPlay(std::string_view animationName, int playTimes = PlaySettings::OWN_PLAY_TIMES,
                     Delegate<void()> onComplete = {});
    /// Also sets the seconds of passing over to the animation, and those of one pass.
    virtual void gotoAndPlayFade(std::string_view animationName, float fadeInTime, float duration,
                                 int playTimes = PlaySettings::OWN_PLAY_TIMES, Delegate<void()> onComplete = {});
    /// Plays the animation whose name is the last one's with "_start" after it, and then the last one again. Nothing
    /// happens when one of them is missing.
    void playIntroAndLoop();
    void stop(bool removeFromJuggler = false);
    /// To a part of the animation: 0 is its beginning, 1 its end.
    void rewind(float progress);
    void advanceTime(float time) override;

    bool hasAnimation(std::string_view animationName) const;
    /// Seconds of one pass, at the animation's own speed.
    float getAnimLength(std::string_view animationName) const;
    int behaviorsCount() const;
    /// The last animation that was asked for, and the one that really plays.
    const std::string& animationName() const { return _animationName; }
    virtual std::string getCurrentState() const;
    /// Seconds: of one pass as it is played, and into it at the animation's own speed.
    float totalTime() const;
    float currentTime() const;

    const Ref<FastArmature>& armature() const { return _armature; }
    /// A container that moves with a bone, in place of the picture there. Null where there is no such bone, and in
    /// figures drawn as one mesh.
    Ref<display::DisplayObjectContainer> getBoneSlot(std::string_view boneName) const;
    /// The figure in the bone's slot, also while that is hidden; null where its first display is something else.
    FastArmature* getChildArmature(std::string_view boneName) const;

    void setClickable(bool clickable) { touchable = clickable; }
    /// A plain clip of the same figure.
    Ref<SkeletalAnimationClip> clone() const;

    /// Ends the figure; the clip stays where it is.
    void destroy();
    void dispose() override;

protected:
    const ClipSettings& settings() const { return _settings; }
    void setAnimationName(std::string_view animationName) { _animationName = animationName; }

private:
    void onIntroCompleted();

    Ref<TarnFactory> _factory;
    ClipSettings _settings;
    Ref<FastArmature> _armature;
    std::string _animationName;
    Delegate<void()> _onCompleteCallback;
    bool _isReallyReady = false;
};

}  // namespace game::animation
