/*
 * Answers queries on skeleton data: skins and armatures by name, what a bone takes over from its
 * parent, and which displays a set of animations needs. Returned pointers and names refer into the
 * data, so they are valid just as long as the data stay in place and unchanged.
 */
#include "animation/data/SkeletalData.h"

#include <stdexcept>

namespace game::animation {

namespace {

/// Finds an item by name; the last one if several have it. An empty name finds the first item.
template <class T>
const T* named(const std::vector<T>& items, std::string_view name) {
    if (name.empty() && !items.empty()) {
        return &items.front();
    }
    // Searching from the back makes the last of several equal names win. An empty name in an empty
    // list also gets here and gives null.
    const auto found = std::find_if(items.rbegin(), items.rend(), [name](const T& item) { return item.name == name; });
    return found == items.rend() ? nullptr : &*found;
}

}  // namespace

BoneTransform BoneData::inherited(BoneTransform parentTransform) const {
    // The position is kept in any case, so a bone follows its parent even if it inherits neither
    // rotation nor scale.
    if (!inheritRotation) {
        parentTransform.skewX = parentTransform.skewY = 0;
    }
    if (!inheritScale) {
        parentTransform.scaleX = parentTransform.scaleY = 1;
    }
    return parentTransform;
}

const SkinData* ArmatureData::getSkinData(std::string_view skinName) const {
    return named(skins, skinName);
}

UsedDisplays ArmatureData::getPartialData(std::span<const std::string> animationNames) const {
    UsedDisplays used;
    for (const std::string& animationName : animationNames) {
        const AnimationData* const animation = animations.find(animationName);
        if (!animation) {
            throw std::invalid_argument("No animation " + animationName);
        }
        for (const BoneTimeline& timeline : animation->timelines) {
            // The key is a view of the timeline's name, so the result must not outlive this data.
            // Animations that share a bone add to the same set: indices 0 and 1 from one and 1 and
            // 3 from another give 0, 1 and 3.
            std::set<int>& displays = used[timeline.name];
            for (const KeyFrame& frame : timeline.frames) {
                // The index -1, for no display, gets into the set as well, so users of the result
                // must expect it.
                displays.insert(frame.displayIndex);
            }
        }
    }
    return used;
}

const ArmatureData* SkeletalData::getArmatureDataByName(std::string_view armatureName) const {
    return named(armatures, armatureName);
}

}  // namespace game::animation
