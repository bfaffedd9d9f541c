/*
 * Turns the listed mesh renderers into vertices, indices and draw calls, sorted by layer, order,
 * tie and age. The screen's geometry is kept between calls: renderers note their changes, and the
 * next request either patches the vertices concerned or, when visibility, order or batching
 * changed, builds everything again. A picture for another target is built afresh each time and
 * leaves the notes for the screen. Sorting is put off until a build needs it.
 */
#include "platform/engine/DrawList.h"

#include "platform/engine/MeshRenderer.h"

namespace game::engine {

namespace {

// Converts signed numbers to unsigned ones that sort in the same order.
uint32_t ordered(int value) {
    // Flips the sign bit: -1 becomes 0x7FFFFFFF, 0 becomes 0x80000000 and 1 becomes 0x80000001.
    return static_cast<uint32_t>(value) ^ 0x80000000u;
}

uint16_t faded(uint16_t channel, float factor) {
    // Adding a half rounds to the nearest number, and the clamp keeps a factor above 1 from
    // wrapping: 40000 doubled gives 65535.
    return static_cast<uint16_t>(std::clamp(static_cast<float>(channel) * factor + 0.5f, 0.0f, 65535.0f));
}

}  // namespace

void DrawList::add(MeshRenderer& renderer) {
    renderer._listed = static_cast<uint32_t>(_entries.size());
    const uint64_t tie = static_cast<uint64_t>(static_cast<int>(renderer._tie) + 1);
    // The tie fills the top two bits and the age the rest, so at equal places the tie decides
    // first and then the order of adding. A tie of -1 becomes 0 and sorts before a tie of 0,
    // whatever their ages. The place is left at 0 for sort() to fill in.
    _entries.push_back({0, tie << 62 | ++_lastAge, &renderer});
    note(renderer, MeshRenderer::PLACE | MeshRenderer::SHOWN);
}

void DrawList::remove(MeshRenderer& renderer) {
    // The entry is emptied but not erased, because the other renderers' indices must hold until
    // the next sort().
    _entries[renderer._listed].renderer = nullptr;
    _unsorted = true;
    if (renderer._noted) {
        // The noted position counts from 1, so that 0 can mean that nothing is noted.
        _changed[renderer._noted - 1] = nullptr;
    }
    if (renderer._drawn) {
        _stale = true;
        _movedCount = 0;  // the renderer may be among the moved ones, and all vertices are written again anyway
    }
}

void DrawList::note(MeshRenderer& renderer, uint8_t change) {
    // Changes add up until they are taken, while the renderer is entered in the list only once.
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
    // Needed even when a rebuild is already certain, since it also clears the notes; it may itself
    // find that one is due.
    takeChanges();
    if (_stale) {
        sort();
        build(_screen, cullingMask);
        _stale = false;
    }
    return _screen;
}

const Geometry& DrawList::picture(uint32_t cullingMask) {
    // A build reads the renderers as they are now, so it needs no pending notes.
    sort();
    build(_picture, cullingMask);
    return _picture;
}

void DrawList::takeChanges() {
    if (_changed.empty() && _movedCount == 0) {
        // The revision stays the same, which shows that the vertices did too.
        return;
    }
    for (MeshRenderer* renderer : _changed) {
        if (!renderer) {
            continue;
        }
        const uint8_t changes = std::exchange(renderer->_changes, uint8_t{0});
        renderer->_noted = 0;
        // New vertex contents alone can't make a renderer appear or vanish, so the test is spared.
        if (changes != MeshRenderer::VERTICES) {
            const bool seen = isSeen(*renderer, _mask);
            // Rebuilds when a renderer appears or vanishes, or when a visible one has a change
            // flagged BATCHES or higher. The comparison relies on the numeric order of the flags.
            _stale |= seen != renderer->_drawn || (seen && changes >= MeshRenderer::BATCHES);
        }
        // Once a rebuild is due, patching would be wasted, as build() writes all vertices.
        if (!_stale && renderer->_drawn) {
            writeVertices(*renderer, &_screen.vertices[renderer->_firstVertex]);
        }
    }
    _changed.clear();
    if (!_stale) {
        writeMoved();
    }
    _movedCount = 0;
    _screen.vertexRevision = ++_lastRevision;
}

void DrawList::writeMoved() {
    // Works in blocks: first looks up where the renderers of a block stand, then writes their vertices. Short loops let
    // the processor work on several at once. Renderers are scattered over the memory, so those needed soon are
    // prefetched.
    constexpr size_t BLOCK = 32;
    constexpr size_t AHEAD = 8;
    for (size_t start = 0; start < _movedCount; start += BLOCK) {
        const size_t end = std::min(start + BLOCK, _movedCount);
        for (size_t i = start; i < end; ++i) {
            if (i + 2 * AHEAD < _movedCount) {
                // Two distances, because the next line must read the renderer to find its node:
                // the renderer is requested 16 places ahead and its node 8 places ahead.
                __builtin_prefetch(_moved[i + 2 * AHEAD]);
                __builtin_prefetch(_moved[i + AHEAD]->_node);
            }
            __builtin_prefetch(&_screen.vertices[_moved[i]->_firstVertex], 1);
            _moved[i]->_node->_reportsMove = true;
            _moved[i]->_node->worldTransform();
        }
        for (size_t i = start; i < end; ++i) {
            writePositions(*_moved[i], &_screen.vertices[_moved[i]->_firstVertex]);
        }
    }
}

void DrawList::sort() {
    if (!_unsorted) {
        return;
    }
    _unsorted = false;
    // Must come first, since the loops below use every entry's renderer.
    std::erase_if(_entries, [](const Entry& entry) { return !entry.renderer; });
    for (Entry& entry : _entries) {
        const MeshRenderer& renderer = *entry.renderer;
        // The layer takes the upper half, so layer 0 with order 5 comes before layer 1 with order
        // -3.
        entry.place = uint64_t{ordered(renderer._sortingLayer)} << 32 | ordered(renderer._sortingOrder);
    }
    const auto key = [](const Entry& entry) { return std::pair(entry.place, entry.age); };
    if (!std::ranges::is_sorted(_entries, {}, key)) {
        std::ranges::sort(_entries, {}, key);
    }
    for (uint32_t i = 0; i < _entries.size(); ++i) {
        // Entries may have shifted, and remove() finds them by this index.
        _entries[i].renderer->_listed = i;
    }
}

bool DrawList::isSeen(const MeshRenderer& renderer, uint32_t cullingMask) {
    const Node* node = renderer._node;
    // Layer 3 is seen with a mask of 8, since 8 >> 3 is 1. Leaving out empty meshes also matters
    // to build(), where the last vertex of a mesh without vertices would wrap around to a huge
    // index.
    return renderer._enabled && node && node->_shown && (cullingMask >> node->_layer & 1) && renderer._material &&
           renderer._mesh._indexCount > 0 && renderer._mesh._vertexCount > 0;
}

bool DrawList::canShareCall(const DrawCall& call, const MeshRenderer& renderer) {
    // A material that tints vertices has the tint in their colours, so differently tinted
    // renderers can share its call.
    return call.material == renderer._material.get() && *call.properties == renderer._properties &&
           (call.material->tintsVertices() || call.tint == renderer._tint);
}

// Finds the seen renderers and adds up their sizes, so that the arrays have their final length
// before build() writes into them.
void DrawList::collect(Geometry& geometry, uint32_t cullingMask) {
    size_t vertexCount = 0;
    size_t indexCount = 0;
    _seen.clear();
    for (const Entry& entry : _entries) {
        MeshRenderer* renderer = entry.renderer;
        if (!renderer) {
            continue;
        }
        const bool seen = isSeen(*renderer, cullingMask);
        // These fields describe places in the screen's geometry; a picture must not change them,
        // or later patches would hit the wrong vertices.
        if (&geometry == &_screen) {
            renderer->_drawn = seen;
            renderer->_firstVertex = static_cast<uint32_t>(vertexCount);
            if (renderer->_node) {
                renderer->_node->_reportsMove = seen;
            }
        }
        if (seen) {
            _seen.push_back(renderer);
            vertexCount += renderer->_mesh._vertexCount;
            indexCount += renderer->_mesh._indexCount;
        }
    }
    geometry.vertices.resize(vertexCount);
    geometry.indices.resize(indexCount);
    geometry.calls.clear();
}

void DrawList::build(Geometry& geometry, uint32_t cullingMask) {
    collect(geometry, cullingMask);
    uint32_t vertexAt = 0;
    uint32_t indexAt = 0;
    for (const MeshRenderer* renderer : _seen) {
        // Only the latest call is considered, because joining an earlier one would break the
        // drawing order.
        if (geometry.calls.empty() || !canShareCall(geometry.calls.back(), *renderer)) {
            const Material* material = renderer->_material.get();
            const Vec4 tint = material->tintsVertices() ? Vec4{1, 1, 1, 1} : renderer->_tint;
            geometry.calls.push_back({material, &renderer->_properties, tint, indexAt, 0, vertexAt, 0});
        }
        const Mesh& mesh = renderer->_mesh;
        geometry.calls.back().indexCount += mesh._indexCount;
        geometry.calls.back().vertexCount += mesh._vertexCount;

        writeVertices(*renderer, &geometry.vertices[vertexAt]);
        // Indices are moved to where the mesh begins: after a mesh of 4 vertices, index 2 of a
        // mesh of 3 becomes 6, and an index of 9 is first cut to 2.
        for (const uint32_t index : mesh.indices()) {
            // What points beyond the mesh must not reach its neighbours.
            geometry.indices[indexAt++] = vertexAt + std::min(index, mesh._vertexCount - 1);
        }
        vertexAt += mesh._vertexCount;
    }
    geometry.vertexRevision = ++_lastRevision;
    geometry.indexRevision = _lastRevision;
    // The array only grows; the separate count tells how much of it is in use.
    _moved.resize(std::max(_moved.size(), _seen.size()));
}

void DrawList::writePositions(const MeshRenderer& renderer, Vertex* out) {
    const Affine world = renderer._node->worldTransform();
    const Mesh& mesh = renderer._mesh;
    // A mesh that exactly fills the inline array takes this path with a fixed number of rounds;
    // others go through the span below.
    if (mesh._vertexCount == mesh._positions.size() && !mesh._large) {
        const std::array<Vec2, 4> corners = mesh._positions;  // a copy, which nothing written can change
        for (size_t i = 0; i < corners.size(); ++i) {
            out[i].position = world.apply(corners[i]);
        }
        return;
    }
    for (const Vec2 position : mesh.positions()) {
        (out++)->position = world.apply(position);
    }
}

void DrawList::writeVertices(const MeshRenderer& renderer, Vertex* out) {
    writePositions(renderer, out);
    const Mesh& mesh = renderer._mesh;
    const std::span<const Vec2> uvs = mesh.uvs();
    const std::span<const VertexColor> colors = mesh.colors();
    for (size_t i = 0; i < uvs.size(); ++i) {
        out[i].uv = uvs[i];
        out[i].color = colors[i];
    }
    if (!renderer._tinted || !renderer._material->tintsVertices()) {
        return;
    }
    const Vec4 tint = renderer._tint;
    for (size_t i = 0; i < colors.size(); ++i) {
        // Read from the mesh and not from the output, so writing again doesn't apply the tint
        // twice.
        const VertexColor color = colors[i];
        out[i].color = {faded(color.r, tint.x), faded(color.g, tint.y), faded(color.b, tint.z), faded(color.a, tint.w)};
    }
}

}  // namespace game::engine
