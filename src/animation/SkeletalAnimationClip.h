#pragma once

#include "animation/TarnFactory.h"
#include "display/tree/Sprite.h"
#include "platform/base/ClassInfo.h"
#include "platform/base/Delegate.h"

namespace game::animation {

struct ClipSettings {
    Value additionalArguments = {};
    /// The animations to build; all if empty.
    std::vector<std::string> animationsList = {};
    bool isMesh = false;
};

/// A display object that shows an armature and advances by itself while it plays.
///
/// Without its armature, before initialize() and after destroy(), it plays nothing and returns 0, false or null.
class SkeletalAnimationClip : public display::Sprite, public tween::IAnimatable {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    SkeletalAnimationClip() { touchGroup = true; }

    /// Returns false if the factory is null or can't build this armature.
    virtual bool initialize(const Ref<TarnFactory>& factory, std::string_view skeletonName,
                            const ClipSettings& settings = {});
    bool isReallyReady() const { return _isReallyReady; }

    /// Plays the animation `playTimes` times (0: forever; by default as its data says). An empty name is the first
    /// animation. The callback is called once, after the first pass; a later call replaces it.
    void gotoAndPlay(std::string_view animationName, int playTimes = PlaySettings::OWN_PLAY_TIMES,
                     Delegate<void()> onComplete = {});
    /// Like gotoAndPlay(), with the fade-in time and the duration of one pass, in seconds.
    virtual void gotoAndPlayFade(std::string_view animationName, float fadeInTime, float duration,
                                 int playTimes = PlaySettings::OWN_PLAY_TIMES, Delegate<void()> onComplete = {});
    /// Plays the animation named like the last one plus "_start", then the last one again. Does nothing if either is
    /// missing.
    void playIntroAndLoop();
    void stop(bool removeFromJuggler = false);
    /// Seeks within the animation: 0 is its beginning, 1 its end.
    void rewind(float progress);
    void advanceTime(float time) override;

    bool hasAnimation(std::string_view animationName) const;
    /// Seconds of one pass, at the animation's own speed.
    float getAnimLength(std::string_view animationName) const;
    int behaviorsCount() const;
    /// The animation last requested, and the one that is actually playing.
    const std::string& animationName() const { return _animationName; }
    virtual std::string getCurrentState() const;
    /// In seconds: the duration of one pass as played, and the position in it at the animation's own speed.
    float totalTime() const;
    float currentTime() const;

    const Ref<FastArmature>& armature() const { return _armature; }
    /// A container that moves with a bone, in place of the picture there. Null where there is no such bone, and in
    /// armatures drawn as one mesh.
    Ref<display::DisplayObjectContainer> getBoneSlot(std::string_view boneName) const;
    /// The armature in the bone's slot, also while that is hidden; null where its first display is something else.
    FastArmature* getChildArmature(std::string_view boneName) const;

    void setClickable(bool clickable) { touchable = clickable; }
    /// A plain clip with the same armature.
    Ref<SkeletalAnimationClip> clone() const;

    /// Disposes the armature; the clip stays in the display tree.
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
