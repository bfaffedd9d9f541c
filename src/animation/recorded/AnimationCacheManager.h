#pragma once

#include <string>

#include "animation/armature/FastArmature.h"
#include "animation/recorded/BaseAnimationCache.h"

namespace game::animation {

/// The cached animations of one kind of armature, shared by all its instances. More animations can be added at any
/// time.
class AnimationCacheManager : public Object {
public:
    /// A frame rate of 0 means the animations' own.
    AnimationCacheManager(Ref<const ArmatureData> data, float frameRate);

    /// Null if the animation isn't cached.
    Ref<const BaseAnimationCache> getAnimationCache(std::string_view animationName) const;
    const Ref<const ArmatureData>& armatureData() const { return _armatureData; }

    /// Plays an animation on the armature, which is reset afterwards, and records it: as meshes where the armature is a
    /// mesh generator, for a CachedMeshArmature; else as what its slots show, for armatures of the same kind. Frame n
    /// shows the end of the n-th step; an animation that loops ends with its beginning.
    void generateAnimationCache(FastArmature& generator, const std::string& animationName, bool loop = false);

    void bindCacheUserArmature(BaseArmature& armature) { armature.animation().setAnimationCacheManager(refTo(this)); }

private:
    Ref<const ArmatureData> _armatureData;
    float _frameRate;
    OrderedMap<std::string, Ref<BaseAnimationCache>> _animationCaches;
};

}  // namespace game::animation
