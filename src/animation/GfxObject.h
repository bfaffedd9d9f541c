#pragma once

#include <vector>

#include "animation/ByteInput.h"
#include "display/textures/SceneryTexture.h"

namespace game::animation {

/// What armatures are made from: a skeleton, and the description and picture of each page of its atlas.
struct GfxObject {
    struct Page {
        Ref<ByteInput> textureData;
        Ref<display::SceneryTexture> textureAtlas;
    };

    Ref<ByteInput> skeletonData;
    Ref<ByteInput> textureData;
    Ref<display::SceneryTexture> textureAtlas;
    std::vector<Page> morePages = {};
};

}  // namespace game::animation
