#pragma once

#include <deque>

#include "animation/armature/BaseArmature.h"
#include "animation/armature/FastBone.h"
#include "animation/armature/FastSlot.h"
#include "display/drawing/MeshSprite.h"
#include "display/textures/TextureAtlas.h"

namespace game::animation {

/// A figure with bones that animations move, and slots on them that show its parts.
class FastArmature : public BaseArmature {
public:
    enum class DisplayType {
        Sprite,        ///< each part is a display object, and can be replaced by any other
        Mesh,          ///< all parts are drawn at once
        MeshGenerator  ///< draws nothing, for recordings
    };

    struct Settings {
        DisplayType displayType = DisplayType::Sprite;
        std::string skinName = {};                 ///< the first skin when empty
        std::vector<std::string> animations = {};  ///< only what these need is built; everything when empty
        bool allowChange = false;                  ///< what other animations need is built when they are first played
    };

    /// The data belong to the skeleton. Throws std::invalid_argument when an animation is missing, and for a mesh that
    /// would have other figures in it.
    FastArmature(Ref<const SkeletalData> skeleton, const ArmatureData& data, Ref<display::TextureAtlas> atlas,
                 Settings settings);
    void construct() override;

    DisplayType displayType() const { return _settings.displayType; }
    const Ref<display::TextureAtlas>& atlas() const { return _atlas; }

    /// Null where there is none, as for bones that the figure was built without.
    FastBone* getBone(std::string_view boneName);
    FastSlot* getSlot(std::string_view slotName) const;
    const std::vector<std::unique_ptr<FastSlot>>& slotList() const { return _slotList; }
    /// An empty slot over all others, for whatever is to follow the bone. Only for figures made of display objects.
    FastSlot& addSlot(const FastBone& bone);

    /// As the figure was built, with nothing playing.
    void resetAnimation();

    /// Records the animations, all without a list, and plays the recordings from now on. A frame rate of 0 is that of
    /// the animations.
    Ref<AnimationCacheManager> enableAnimationCache(float frameRate, std::vector<std::string> animationNames = {},
                                                    bool loop = false);

    // What its parts call

    void buildSlotsForAnimation(const std::string& animationName);
    Ref<FastArmature> buildChild(std::string_view armatureName) const;
    std::string builtAnimations() const;
    /// A bone has to move in the next advance.
    void invalidUpdate() { _needUpdate = true; }
    void updateSlotsZOrder();
    void updateMesh() override;
    void playInChildren(std::string_view animationName);

    /// The point that a picture is turned around: its middle where the data have none.
    static Point pivotOf(const DisplayData& display, const display::SubTexture& texture);

protected:
    void updatePose(float passedTime) override;
    void end() override;

private:
    void buildFastBones(const UsedDisplays& used);
    void buildFastSlots(const UsedDisplays& used);
    std::unique_ptr<FastSlot> generateSlot(const FastBone& bone, const SlotData& data);
    void buildDisplays(const UsedDisplays& used);
    std::vector<FastSlot*> slotsInZOrder() const;
    bool isRestricted() const { return !_settings.animations.empty() && !_settings.allowChange; }

    Ref<const SkeletalData> _skeleton;
    Ref<display::TextureAtlas> _atlas;
    Settings _settings;
    std::vector<FastBone> _boneList;  // parents before their children
    std::vector<std::unique_ptr<FastSlot>> _slotList;
    std::vector<FastSlot*> _slotsWithChildren;  // those that may show a figure
    std::deque<SlotData> _addedSlots;
    bool _needUpdate = true;
};

}  // namespace game::animation
