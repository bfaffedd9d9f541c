#pragma once

#include "animation/ByteInput.h"
#include "display/textures/SceneryTexture.h"

namespace game::animation {

/// What animated figures are made from.
struct GfxObject {
    Ref<ByteInput> skeletonData;
    Ref<ByteInput> textureData;
    Ref<display::SceneryTexture> textureAtlas;
};

}  // namespace game::animation
