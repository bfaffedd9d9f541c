#pragma once

#include <optional>

#include "animation/SkeletalAnimationClip.h"

namespace game::dialogs {

/// A lootbox that flies in and waits; once it is told to, it opens and closes again. It dispatches an event after each
/// of these steps, and takes no touches.
class LootboxAnimation : public display::DisplayObjectContainer {
public:
    static constexpr const char* COMPLETE_FLY = "completeFlyAnimation";
    static constexpr const char* COMPLETE_OPEN = "completeOpenAnimation";
    static constexpr const char* COMPLETE = "completeAnimation";

    LootboxAnimation() {
        touchable = false;
        touchGroup = true;
    }

    /// The name is an armature's in the library "common". The box starts out filling the bounds; without them it is
    /// there at once. Throws std::runtime_error for an unknown name.
    void startAnimation(std::string_view nameLootbox, std::optional<Rectangle> bounds, Point endPoint);
    void playOpenAnimation();

private:
    void playIdleyAnimation();
    void playCloseAnimation();
    void endAnimation();

    Ref<animation::SkeletalAnimationClip> _clip;
};

}  // namespace game::dialogs
