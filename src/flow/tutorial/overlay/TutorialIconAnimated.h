#pragma once

#include <string>

#include "animation/SkeletalAnimationClip.h"

namespace game::flow {

/// A character of the tutorial, as an armature of the library "common".
class TutorialIconAnimated : public display::Sprite {
public:
    /// With `entersFirst` it plays "In" before "Idle".
    explicit TutorialIconAnimated(std::string nameAnimation, bool entersFirst = false)
        : _nameAnimation(std::move(nameAnimation)), _entersFirst(entersFirst) {}

    /// Starts the animation, each time from its beginning.
    void initialise();

private:
    void idle() { _clip->gotoAndPlay("Idle"); }

    std::string _nameAnimation;
    bool _entersFirst;
    Ref<animation::SkeletalAnimationClip> _clip;
};

}  // namespace game::flow
