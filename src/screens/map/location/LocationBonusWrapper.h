/*
 * A skeletal clip with three named states, each started by its own setter; only the opening
 * reports its end, through the callback it passes on.
 */
#pragma once

#include "animation/SkeletalAnimationClip.h"

namespace game::screens {

/// The chest at the end of a location.
class LocationBonusWrapper : public animation::SkeletalAnimationClip {
public:
    static constexpr std::string_view ARMATURE = "BonusChest";

    // Built on the first call, so it doesn't depend on the order in which static objects are
    // initialised.
    static const ClassInfo& info() {
        static const ClassInfo info =
            ClassInfo::of<LocationBonusWrapper, SkeletalAnimationClip>("screens.LocationBonusWrapper");
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }

    void setStateBonusChestEmpty() { gotoAndPlay("bonusChestEmpty"); }
    void setStateBonusChestIdle() { gotoAndPlay("bonusChestIdle", 0); }
    void setStateBonusChestOpen(Delegate<void()> onComplete) {
        gotoAndPlay("bonusChestOpen", 1, std::move(onComplete));
    }
};

}  // namespace game::screens
