/*
 * Copies the corners of the active quads into new arrays, and hands out the previous array again
 * for each kind that didn't change. MeshSpritePlayer compares these pointers to skip uploads.
 */
#include "display/drawing/MeshSpriteGenerator.h"

namespace game::display {

MeshSnapshot MeshSpriteGenerator::getMeshSnapshot() {
    const auto record = [this]<class T>(MeshSnapshot::Shared<T>& kind, bool changed, const std::vector<T>& corners) {
        // Changed triangles mean other quads or another order, which moves corners in all three
        // arrays.
        if (kind && !changed && !_changed.triangles) {
            return;
        }
        std::vector<T> drawn;
        for (const Ref<MeshDisplay>& display : _displays) {
            if (display->active()) {
                const auto first = corners.begin() + static_cast<ptrdiff_t>(display->offset());
                drawn.insert(drawn.end(), first, first + 4);
            }
        }
        kind = std::make_shared<const std::vector<T>>(std::move(drawn));
    };
    record(_keyFrameData.vertices, _changed.vertices, _vertices);
    record(_keyFrameData.uv, _changed.uvs, _uvs);
    record(_keyFrameData.colors32, _changed.colors, _colors);
    _changed = {};
    return _keyFrameData;
}

}  // namespace game::display
