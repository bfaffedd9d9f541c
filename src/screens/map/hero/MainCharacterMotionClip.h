#pragma once

#include <vector>

#include "animation/SkeletalAnimationClip.h"
#include "platform/events/Event.h"
#include "platform/tween/Tween.h"

namespace game::screens {

class MainCharactertSpeechBubble;

/// The heroine's figure on the map, with her walk, her idle animations and her speech bubble. The origin is between her
/// feet. She takes touches only while she talks.
class MainCharacterMotionClip : public display::Sprite {
public:
    void construct() override;
    void dispose() override;

    /// Walks to a point of the parent, after so many seconds.
    void moveTo(Point destination, double delay);
    /// Turns her towards the middle of the screen.
    void pickProperOrientation();
    /// Returns false when she is busy.
    bool playRandomIdle();
    void onResized() { removeSpeechBubble(); }

    /// Plays an animation of the armature. Returns false when she can't: she never talks during a lesson or a hint,
    /// behind a dialog, or where her words would be under the menu.
    bool animate(std::string_view name, bool loop, Delegate<void()> onCompleted = {});
    const std::string& lastPlayedAnimationName() const { return _lastPlayedAnimationName; }

private:
    void onTweenStarting();
    void onMoveStartComplete();
    void onTweenFinished();
    void rest();
    static bool mayTalk();
    void onInterrupted(events::Event& event);
    bool addSpeechBubble(const std::string& text);
    void onBubbleClicked(display::Event& event);
    void removeSpeechBubble();

    Ref<animation::SkeletalAnimationClip> _animation;
    std::string _lastPlayedAnimationName;
    tween::Tween _tween;
    bool _tweenMovementInProgress = false;
    tween::Tween _talk;  // ends the talk
    Ref<MainCharactertSpeechBubble> _speechBubble;
    std::vector<Hold> _interruptions;
};

}  // namespace game::screens
