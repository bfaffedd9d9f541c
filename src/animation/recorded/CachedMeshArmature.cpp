/*
 * Shows an animation by handing its recorded meshes to one sprite, which is both the armature's
 * display and the target of its animation state. A change of animation stores the cache, and an
 * update picks one of its frames.
 */
#include "animation/recorded/CachedMeshArmature.h"

namespace game::animation {

CachedMeshArmature::CachedMeshArmature(Ref<const ArmatureData> data, const display::TextureAtlas& atlas)
    : CachedMeshArmature(std::move(data), atlas, make<display::MeshSpritePlayer>()) {}

CachedMeshArmature::CachedMeshArmature(Ref<const ArmatureData> data, const display::TextureAtlas& atlas,
                                       const Ref<display::MeshSpritePlayer>& player)
    : BaseArmature(player, std::move(data), std::make_unique<CachedMeshAnimationState>(*this, player)) {
    player->initTexture(atlas);
}

// A null cache, or one that doesn't hold meshes, leaves null here, and the sprite keeps its last
// mesh.
void CachedMeshAnimationState::animationChanged(const Ref<const BaseAnimationCache>& cache) {
    _animationCache = std::dynamic_pointer_cast<const MeshAnimationCache>(cache);
}

void CachedMeshAnimationState::updateByProgress() {
    if (_animationCache && !_animationCache->frames.empty()) {
        _meshSprite->initTexture(*_animationCache->page);  // a pooled armature may have shown one of another page
        _meshSprite->setMeshSnapshot(_animationCache->frames[recordedFrame(_animationCache->frames.size())]);
    }
}

}  // namespace game::animation
