#include "platform/engine/DrawList.h"

#include "platform/engine/MeshRenderer.h"

namespace game::engine {

namespace {

// Signed numbers in the order of unsigned ones.
uint32_t ordered(int value) {
    return static_cast<uint32_t>(value) ^ 0x80000000u;
}

uint16_t faded(uint16_t channel, float factor) {
    return static_cast<uint16_t>(std::clamp(static_cast<float>(channel) * factor + 0.5f, 0.0f, 65535.0f));
}

/// A fixed number at once, because nearly all meshes are quads.
template <size_t Count>
void place(const Affine& world, const Vertex* vertices, Vertex* out) {
    const float a = world.a, b = world.b, c = world.c, d = world.d, tx = world.tx, ty = world.ty;
    for (size_t i = 0; i < Count; ++i) {
        const Vec2 p = vertices[i].position;
        out[i].position.x = a * p.x + c * p.y + tx;
        out[i].position.y = b * p.x + d * p.y + ty;
        out[i].uv = vertices[i].uv;
        out[i].color = vertices[i].color;
    }
}

}  // namespace

DrawList& DrawList::current() {
    // Never ends, because renderers held by other statics leave it late.
    static DrawList* const list = new DrawList;
    return *list;
}

void DrawList::add(MeshRenderer& renderer) {
    renderer._listed = static_cast<uint32_t>(_entries.size());
    const uint64_t tie = static_cast<uint64_t>(static_cast<int>(renderer._tie) + 1);
    _entries.push_back({0, tie << 62 | ++_lastAge, &renderer});
    note(renderer, MeshRenderer::PLACE | MeshRenderer::SHOWN);
}

void DrawList::remove(MeshRenderer& renderer) {
    _entries[renderer._listed].renderer = nullptr;
    _unsorted = true;
    _stale |= renderer._drawn;
    if (renderer._noted) {
        _changed[renderer._noted - 1] = nullptr;
    }
}

void DrawList::note(MeshRenderer& renderer, uint8_t change) {
    renderer._changes |= change;
    _unsorted |= (change & MeshRenderer::PLACE) != 0;
    if (!renderer._noted) {
        _changed.push_back(&renderer);
        renderer._noted = static_cast<uint32_t>(_changed.size());
    }
}

const Geometry& DrawList::screen(uint32_t cullingMask) {
    if (cullingMask != _mask) {
        _mask = cullingMask;
        _stale = true;
    }
    takeChanges();
    if (_stale) {
        sort();
        build(_screen, cullingMask);
        _stale = false;
    }
    return _screen;
}

const Geometry& DrawList::picture(uint32_t cullingMask) {
    sort();
    build(_picture, cullingMask);
    return _picture;
}

void DrawList::takeChanges() {
    if (_changed.empty()) {
        return;
    }
    for (MeshRenderer* renderer : _changed) {
        if (!renderer) {
            continue;
        }
        const uint8_t changes = std::exchange(renderer->_changes, uint8_t{0});
        renderer->_noted = 0;
        if (changes != MeshRenderer::VERTICES) {
            const bool seen = isSeen(*renderer, _mask);
            const bool onlyShown = (changes & ~(MeshRenderer::VERTICES | MeshRenderer::SHOWN)) == 0;
            _stale |= seen != renderer->_drawn || (seen && !onlyShown);
        }
        if (!_stale && renderer->_drawn) {
            writeVertices(*renderer, &_screen.vertices[renderer->_firstVertex]);
        }
    }
    _changed.clear();
    _screen.vertexRevision = ++_lastRevision;
}

void DrawList::sort() {
    if (!_unsorted) {
        return;
    }
    _unsorted = false;
    std::erase_if(_entries, [](const Entry& entry) { return !entry.renderer; });
    for (Entry& entry : _entries) {
        const MeshRenderer& renderer = *entry.renderer;
        entry.place = uint64_t{ordered(renderer._sortingLayer)} << 32 | ordered(renderer._sortingOrder);
    }
    const auto key = [](const Entry& entry) { return std::pair(entry.place, entry.age); };
    if (!std::ranges::is_sorted(_entries, {}, key)) {
        std::ranges::sort(_entries, {}, key);
    }
    for (uint32_t i = 0; i < _entries.size(); ++i) {
        _entries[i].renderer->_listed = i;
    }
}

bool DrawList::isSeen(const MeshRenderer& renderer, uint32_t cullingMask) {
    const Node* node = renderer._node;
    return renderer._enabled && node && node->_shown && (cullingMask >> node->_layer & 1) && renderer._material &&
           renderer._mesh._indexCount > 0 && renderer._mesh._vertexCount > 0;
}

bool DrawList::canShareCall(const DrawCall& call, const MeshRenderer& renderer) {
    return call.material == renderer._material.get() && *call.properties == renderer._properties &&
           (call.material->tintsVertices() || call.tint == renderer._tint);
}

void DrawList::build(Geometry& geometry, uint32_t cullingMask) {
    const bool isScreen = &geometry == &_screen;
    geometry.vertices.clear();
    geometry.indices.clear();
    geometry.calls.clear();
    for (const Entry& entry : _entries) {
        MeshRenderer* renderer = entry.renderer;
        if (!renderer) {
            continue;
        }
        const bool seen = isSeen(*renderer, cullingMask);
        const uint32_t firstVertex = static_cast<uint32_t>(geometry.vertices.size());
        if (isScreen) {
            renderer->_drawn = seen;
            renderer->_firstVertex = firstVertex;
        }
        if (!seen) {
            continue;
        }
        const Mesh& mesh = renderer->_mesh;
        const uint32_t firstIndex = static_cast<uint32_t>(geometry.indices.size());
        for (const Mesh::Index index : mesh.indices()) {
            // What points beyond the mesh must not reach its neighbours.
            geometry.indices.push_back(firstVertex + std::min<uint32_t>(index, mesh._vertexCount - 1));
        }
        geometry.vertices.resize(firstVertex + mesh._vertexCount);
        writeVertices(*renderer, &geometry.vertices[firstVertex]);
        if (geometry.calls.empty() || !canShareCall(geometry.calls.back(), *renderer)) {
            const Material* material = renderer->_material.get();
            const Vec4 tint = material->tintsVertices() ? Vec4{1, 1, 1, 1} : renderer->_tint;
            geometry.calls.push_back({material, &renderer->_properties, tint, firstIndex, 0, firstVertex, 0});
        }
        geometry.calls.back().indexCount += mesh._indexCount;
        geometry.calls.back().vertexCount += mesh._vertexCount;
    }
    geometry.vertexRevision = ++_lastRevision;
    geometry.indexRevision = _lastRevision;
}

void DrawList::writeVertices(const MeshRenderer& renderer, Vertex* out) {
    const Affine& world = renderer._node->worldTransform();
    const Mesh& mesh = renderer._mesh;
    if (mesh._vertexCount == mesh._quad.size() && !mesh._large) {
        place<4>(world, mesh._quad.data(), out);
    } else {
        for (const Vertex& vertex : mesh.vertices()) {
            place<1>(world, &vertex, out++);
        }
        out -= mesh._vertexCount;
    }
    if (!renderer._tinted || !renderer._material->tintsVertices()) {
        return;
    }
    const Vec4 tint = renderer._tint;
    for (size_t i = 0; i < mesh._vertexCount; ++i) {
        const VertexColor color = out[i].color;
        out[i].color = {faded(color.r, tint.x), faded(color.g, tint.y), faded(color.b, tint.z), faded(color.a, tint.w)};
    }
}

}  // namespace game::engine
