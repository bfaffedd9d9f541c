#pragma once

#include "display/drawing/MeshSnapshot.h"
#include "display/drawing/MeshSprite.h"

namespace game::display {

/// Records an animation in place of showing it.
class MeshSpriteGenerator : public MeshSprite {
public:
    /// The quads as they are now: only those that are drawn.
    MeshSnapshot getMeshSnapshot();

    void updateMesh() override {}

protected:
    void UpdateColor() override {}

private:
    MeshSnapshot _keyFrameData;  // the last one
};

}  // namespace game::display
