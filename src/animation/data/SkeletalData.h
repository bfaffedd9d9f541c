// What is in a skeleton file: armatures made of bones, with pictures in slots on them, and their animations. Once read,
// it is never changed; all armatures built from it share it.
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
    BoneTransform transform;  ///< the rest pose, relative to the parent
    bool inheritRotation = true;
    bool inheritScale = true;

    /// The part of the parent's transform that the bone inherits.
    BoneTransform inherited(BoneTransform parentTransform) const;
};

/// A picture or a child armature.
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

    /// An empty name gives the first skin; null if there is no such skin.
    const SkinData* getSkinData(std::string_view skinName) const;
    /// Throws std::invalid_argument for an unknown animation.
    UsedDisplays getPartialData(std::span<const std::string> animationNames) const;
};

struct SkeletalData {
    std::string name;
    std::vector<ArmatureData> armatures;

    /// An empty name gives the first armature; of several with one name, the last is returned. Null if there is none.
    const ArmatureData* getArmatureDataByName(std::string_view armatureName) const;
};

}  // namespace game::animation
