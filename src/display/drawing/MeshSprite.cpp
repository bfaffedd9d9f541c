/*
 * Gathers the corners of many quads in shared arrays and sends them to one mesh. The arrays stay
 * in the order of adding, while _displays holds the order of drawing, so hiding or reordering
 * quads only means rebuilding the indices. Changes collect in _changed until updateMesh() uploads
 * the affected arrays.
 */
#include "display/drawing/MeshSprite.h"

#include "display/drawing/Quad.h"

namespace game::display {

MeshSprite::~MeshSprite() {
    // Quads can outlive the sprite. Without a parent their setters do nothing instead of writing
    // into destroyed arrays.
    for (const Ref<MeshDisplay>& display : _displays) {
        display->_parent = nullptr;
    }
}

void MeshSprite::initMesh(int displayCount) {
    const size_t count = static_cast<size_t>(std::max(displayCount, 0));
    _displays.reserve(count);
    _vertices.reserve(count * 4);
    _uvs.reserve(count * 4);
    _colors.reserve(count * 4);
}

void MeshSprite::add(const Ref<MeshDisplay>& display) {
    if (display->_parent) {
        return;
    }
    if (!texture()) {
        setTexture(display->texture());
    }
    display->_parent = this;
    display->_dIndex = static_cast<int>(_displays.size());
    display->_offset = _vertices.size();
    _displays.push_back(display);

    const QuadCorners uvs = display->texture()->getUVs();
    _vertices.insert(_vertices.end(), display->vertices().begin(), display->vertices().end());
    _uvs.insert(_uvs.end(), uvs.begin(), uvs.end());
    _colors.resize(_vertices.size());
    _changed = {true, true, true, true};
    // Comes last, as it needs the parent, the offset and the enlarged colour array.
    display->updateAlpha();
}

int MeshSprite::getDisplayIndex(const MeshDisplay* display) const {
    return display->_parent == this ? display->_dIndex : -1;
}

void MeshSprite::setDisplayIndex(const MeshDisplay* display, int index) {
    const int current = getDisplayIndex(display);
    const int last = static_cast<int>(_displays.size()) - 1;
    const int target = index < 0 ? last : std::min(index, last);
    if (current < 0 || current == target) {
        return;
    }
    const auto begin = _displays.begin();
    // Only the quads between the two places shift by one. With A B C D, moving index 0 to 2 gives
    // B C A D, and just indices 0 to 2 are renumbered.
    if (target < current) {
        std::rotate(begin + target, begin + current, begin + current + 1);
    } else {
        std::rotate(begin + current, begin + current + 1, begin + target + 1);
    }
    for (int i = std::min(current, target); i <= std::max(current, target); ++i) {
        _displays[static_cast<size_t>(i)]->_dIndex = i;
    }
    _changed.triangles = true;
}

void MeshSprite::updateMesh() {
    const Changes changed = std::exchange(_changed, {});
    if (changed.vertices) {
        getMesh().setPositions(_vertices);
    }
    if (changed.uvs) {
        getMesh().setUVs(_uvs);
    }
    if (changed.triangles) {
        updateTriangles();
    }
    if (changed.colors) {
        getMesh().setColors(_colors);
    }
}

void MeshSprite::updateTriangles() {
    static std::vector<engine::Mesh::Index> indices;  // static, so that its memory is reused
    indices.clear();
    for (const Ref<MeshDisplay>& display : _displays) {
        if (!display->_active) {
            continue;
        }
        // A quad at offset 8 gets the indices 10, 11, 9, 10, 9, 8.
        for (const engine::Mesh::Index corner : Quad::HELPER_TRIANGLES) {
            indices.push_back(static_cast<engine::Mesh::Index>(display->_offset + corner));
        }
    }
    getMesh().setIndices(indices);
}

void MeshSprite::UpdateColor() {
    if (hideWhenClear()) {
        return;
    }
    // The sprite's alpha is multiplied into each corner's colour, so a change of it means
    // rewriting them all.
    for (const Ref<MeshDisplay>& display : _displays) {
        display->updateAlpha();
    }
    updateMesh();
}

}  // namespace game::display
