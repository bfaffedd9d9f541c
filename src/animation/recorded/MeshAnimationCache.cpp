/*
 * Appends the generator's mesh as a frame. The cast is unchecked: a display of another class is
 * undefined behaviour.
 */
#include "animation/recorded/MeshAnimationCache.h"

#include "animation/armature/FastArmature.h"
#include "display/drawing/MeshSpriteGenerator.h"

namespace game::animation {

void MeshAnimationCache::addFrame(FastArmature& generator) {
    page = generator.atlas();
    frames.push_back(static_cast<display::MeshSpriteGenerator&>(*generator.display()).getMeshSnapshot());
}

}  // namespace game::animation
