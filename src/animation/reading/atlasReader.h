#pragma once

#include "animation/ByteInput.h"
#include "display/textures/TextureAtlas.h"

namespace game::animation {

/// Reads the regions of armature pictures in their shared texture. Throws std::runtime_error for a broken description.
Ref<display::TextureAtlas> readTextureAtlas(ByteInput& description, const Ref<display::SceneryTexture>& texture);

}  // namespace game::animation
