// What is in a skeleton file: figures made of bones, with pictures in slots on them, and their animations. Once read,
// it is never changed; all figures built from it share it.
#pragma once

#include <map>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "animation/data/AnimationData.h"
#include "platform/base/OrderedMap.h"

namespace game::animation {

struct BoneData {
    std::string name;
    std::string parent;
    BoneTransform transform;  ///< at rest, seen from the parent
    bool inheritRotation = true;
    bool inheritScale = true;

    /// What the bone takes over from its parent.
    BoneTransform inherited(BoneTransform parentTransform) const;
};

/// A picture, or a figure of its own.
struct DisplayData {
    std::string name;
    bool isArmature = false;
    Matrix transformMatrix;
    Point pivot;
};

struct SlotData {
    std::string name;
    std::string parent;  ///< the bone that carries it
    int zOrder = 0;
    std::string_view blendMode;
    std::vector<DisplayData> displays;
};

struct SkinData {
    std::string name;
    std::vector<SlotData> slots;
};

/// The displays that some animations show, by the name of their bone and slot.
using UsedDisplays = std::map<std::string_view, std::set<int>>;

struct ArmatureData {
    std::string name;
    std::vector<BoneData> bones;  ///< parents before their children
    std::vector<SkinData> skins;
    OrderedMap<std::string, AnimationData> animations;

    /// The first skin without a name; null where there is none.
    const SkinData* getSkinData(std::string_view skinName) const;
    /// Throws std::invalid_argument for an animation that there isn't.
    UsedDisplays getPartialData(std::span<const std::string> animationNames) const;
};

struct SkeletalData {
    std::string name;
    std::vector<ArmatureData> armatures;

    /// The first one without a name; of several with one name, the last. Null where there is none.
    const ArmatureData* getArmatureDataByName(std::string_view armatureName) const;
};

}  // namespace game::animation
