#pragma once

#include "display/drawing/MeshSnapshot.h"
#include "display/drawing/MeshSprite.h"

namespace game::display {

/// Records an animation instead of showing it.
class MeshSpriteGenerator : public MeshSprite {
public:
    /// A snapshot of the quads that are currently drawn.
    MeshSnapshot getMeshSnapshot();

    void updateMesh() override {}

protected:
    void UpdateColor() override {}

private:
    MeshSnapshot _keyFrameData;  // the last snapshot
};

}  // namespace game::display
