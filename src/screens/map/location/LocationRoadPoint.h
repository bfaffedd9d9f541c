#pragma once

#include <string_view>

#include "animation/SkeletalAnimationClip.h"
#include "display/text/TextField.h"

namespace game::screens {

/// The kinds of levels that have markers of their own.
enum class LevelType { Normal, Bonus, Hard, Boss, BossAI };

/// The marker of one level on the map's road. It shows whether the level is locked, its stars and its number.
class LocationRoadPoint : public animation::SkeletalAnimationClip {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    LocationRoadPoint() { setUseHandCursor(true); }

    virtual bool isLocked() const;
    void setStateLocked();
    /// Plays the unlocking, and then shows no stars.
    virtual void setStateUnlockedAnimation();
    void setStateZeroStar() { setStateStar(0); }
    /// Shows 0 to 3 stars; with `animate` they pop up. A frozen point stays on the animation's first frame and never
    /// calls back.
    virtual void setStateStar(int stars, bool animate = false, Delegate<void()> callback = {}, bool isFreeze = false);
    /// Shows the level's number.
    virtual void setText(std::string_view text);

    LevelType pointType = LevelType::Normal;
    /// The point's place in the location's art. The point is hidden while this is off the screen.
    Rectangle locationBounds;

private:
    Ref<display::TextField> _txtLevelNumber;
};

}  // namespace game::screens
