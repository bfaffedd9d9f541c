#pragma once

#include <vector>

#include "animation/recorded/BaseAnimationCache.h"
#include "display/drawing/MeshSnapshot.h"
#include "display/textures/TextureAtlas.h"

namespace game::animation {

/// A cached animation with one mesh for each frame.
class MeshAnimationCache : public BaseAnimationCache {
public:
    /// The armature must be built as a mesh generator.
    void addFrame(FastArmature& generator) override;

    std::vector<display::MeshSnapshot> frames;
    /// The atlas page that the frames' texture coordinates refer to.
    Ref<const display::TextureAtlas> page;
};

}  // namespace game::animation
