#pragma once

#include "animation/armature/BaseArmature.h"
#include "animation/recorded/MeshAnimationCache.h"
#include "display/drawing/MeshSpritePlayer.h"

namespace game::animation {

/// An armature without bones, which shows recorded meshes: the cheapest kind, for many of one sort. It shows nothing
/// before an AnimationCacheManager is bound to it.
class CachedMeshArmature : public BaseArmature {
public:
    CachedMeshArmature(Ref<const ArmatureData> data, const display::TextureAtlas& atlas);

private:
    CachedMeshArmature(Ref<const ArmatureData> data, const display::TextureAtlas& atlas,
                       const Ref<display::MeshSpritePlayer>& player);
};

class CachedMeshAnimationState : public BaseAnimationState {
public:
    CachedMeshAnimationState(BaseArmature& armature, Ref<display::MeshSpritePlayer> player)
        : BaseAnimationState(armature), _meshSprite(std::move(player)) {}

    void showFirstFrame() override { updateByProgress(); }

protected:
    void animationChanged(const Ref<const BaseAnimationCache>& cache) override;
    void updateByProgress() override;

private:
    Ref<display::MeshSpritePlayer> _meshSprite;
    Ref<const MeshAnimationCache> _animationCache;
};

}  // namespace game::animation
