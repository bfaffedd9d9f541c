#pragma once

#include <vector>

#include "animation/recorded/BaseAnimationCache.h"
#include "display/drawing/MeshSnapshot.h"

namespace game::animation {

/// An animation as one mesh for each frame.
class MeshAnimationCache : public BaseAnimationCache {
public:
    /// The figure must be built as a mesh generator.
    void addFrame(FastArmature& generator) override;

    std::vector<display::MeshSnapshot> frames;
};

}  // namespace game::animation
