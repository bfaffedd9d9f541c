#pragma once

#include <stdexcept>
#include <string>

#include "animation/SkeletalAnimationClip.h"

namespace game::screens {

/// A reward on the map that is a clip with one looping animation.
class LocationRewardItem : public animation::SkeletalAnimationClip {
public:
    static const ClassInfo& info() {
        static const ClassInfo info =
            ClassInfo::of<LocationRewardItem, SkeletalAnimationClip>("screens.LocationRewardItem");
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }

    /// The animation to play; not the display name.
    void setRewardName(std::string name) { _rewardName = std::move(name); }
    /// Throws std::logic_error without a name.
    void play() {
        if (_rewardName.empty()) {
            throw std::logic_error("'name' is undefined! call setName() first");
        }
        gotoAndPlay(_rewardName, 0);
    }

private:
    std::string _rewardName;
};

}  // namespace game::screens
