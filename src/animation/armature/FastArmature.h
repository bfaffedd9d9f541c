#pragma once

#include <deque>

#include "animation/armature/BaseArmature.h"
#include "animation/armature/FastBone.h"
#include "animation/armature/FastSlot.h"
#include "display/drawing/MeshSprite.h"
#include "display/textures/TextureAtlas.h"

namespace game::animation {

/// An armature with bones that animations move, and slots on them that show its parts.
class FastArmature : public BaseArmature {
public:
    enum class DisplayType {
        Sprite,        ///< each part is a display object, and can be replaced by any other
        Mesh,          ///< all parts are drawn at once
        MeshGenerator  ///< draws nothing, for recording an animation cache
    };

    struct Settings {
        DisplayType displayType = DisplayType::Sprite;
        std::string skinName = {};                 ///< the first skin when empty
        std::vector<std::string> animations = {};  ///< only what these need is built; everything when empty
        bool allowChange = false;                  ///< what other animations need is built when they are first played
    };

    /// The data belong to the skeleton. Throws std::invalid_argument when an animation is missing, and for a mesh that
    /// would have child armatures.
    FastArmature(Ref<const SkeletalData> skeleton, const ArmatureData& data, Ref<display::TextureAtlas> atlas,
                 Settings settings);
    void construct() override;

    DisplayType displayType() const { return _settings.displayType; }
    const Ref<display::TextureAtlas>& atlas() const { return _atlas; }

    /// Null if there is no such bone, or the armature was built without it.
    FastBone* getBone(std::string_view boneName);
    FastSlot* getSlot(std::string_view slotName) const;
    const std::vector<std::unique_ptr<FastSlot>>& slotList() const { return _slotList; }
    /// The slot that shows this display object now, and that slot's bone; null if none does.
    FastSlot* getSlotByDisplay(const display::DisplayObject* display) const;
    FastBone* getBoneByDisplay(const display::DisplayObject* display);
    /// Adds an empty slot on top of all others, for an object that should follow the bone. Only for armatures made of
    /// display objects.
    FastSlot& addSlot(const FastBone& bone);

    /// Returns the armature to its initial pose, with nothing playing.
    void resetAnimation();

    /// Caches the listed animations (all, if the list is empty) and plays them from the cache from now on. A frame rate
    /// of 0 means the animations' own.
    Ref<AnimationCacheManager> enableAnimationCache(float frameRate, std::vector<std::string> animationNames = {},
                                                    bool loop = false);

    // Called by its bones and slots

    void buildSlotsForAnimation(const std::string& animationName);
    Ref<FastArmature> buildChild(std::string_view armatureName) const;
    std::string builtAnimations() const;
    /// Marks that a bone has to move in the next advance.
    void invalidUpdate() { _needUpdate = true; }
    void updateSlotsZOrder();
    void updateMesh() override;
    void playInChildren(std::string_view animationName);

    /// The pivot of a picture; its centre if the data has none.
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
    std::vector<FastSlot*> _slotsWithChildren;  // the slots that may show a child armature
    std::deque<SlotData> _addedSlots;
    bool _needUpdate = true;
};

}  // namespace game::animation
