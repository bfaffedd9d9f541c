/*
 * Shows a recorded frame by uploading only the arrays that aren't the same objects as in the frame
 * before.
 */
#include "display/drawing/MeshSpritePlayer.h"

#include "display/drawing/quadIndices.h"

namespace game::display {

void MeshSpritePlayer::setMeshSnapshot(const MeshSnapshot& snapshot) {
    const MeshSnapshot shown = std::exchange(_keyFrameData, snapshot);
    if (snapshot.vertices != shown.vertices) {
        // The generator makes a new vertices array whenever the number of drawn quads changes.
        getMesh().resize(snapshot.vertices->size());
        getMesh().setIndices(quadIndices(snapshot.vertices->size() / 4));
        getMesh().setPositions(*snapshot.vertices);
    }
    if (snapshot.uv != shown.uv) {
        getMesh().setUVs(*snapshot.uv);
    }
    if (snapshot.colors32 != shown.colors32) {
        getMesh().setColors(*snapshot.colors32);
    }
}

}  // namespace game::display
