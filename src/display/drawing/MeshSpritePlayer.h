#pragma once

#include "display/drawing/BaseMeshSprite.h"
#include "display/drawing/MeshSnapshot.h"

namespace game::display {

/// Shows what a MeshSpriteGenerator recorded, one frame at a time. Give it the texture page with initTexture().
class MeshSpritePlayer : public BaseMeshSprite {
public:
    void setMeshSnapshot(const MeshSnapshot& snapshot);

private:
    MeshSnapshot _keyFrameData;  // the snapshot being shown
};

}  // namespace game::display
