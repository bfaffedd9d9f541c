// All renderers in draw order, and the geometry built from them.
#pragma once

#include <cstdint>
#include <vector>

#include "platform/engine/Graphics.h"

namespace game::engine {

class MeshRenderer;

/// Renderers register and unregister themselves and report their changes. So a scene at rest costs nothing, and where
/// only some renderers moved, only their vertices are written again.
class DrawList {
public:
    /// The single draw list of the process. It is never destroyed, because renderers held by other statics unregister
    /// late.
    static DrawList& current() {
        static DrawList* const list = new DrawList;
        return *list;
    }

    /// The main camera's geometry. Cached between calls and updated in place.
    const Geometry& screen(uint32_t cullingMask);

    /// The geometry for another camera, rebuilt on each call. Valid until something in the scene changes.
    const Geometry& picture(uint32_t cullingMask);

    /// Forces a full rebuild, for changes that no renderer reports.
    void rebuild() { _stale = true; }

private:
    friend class MeshRenderer;
    friend class Node;

    struct Entry {
        uint64_t place;  // sorting layer and order
        uint64_t age;    // tie and order of creation
        MeshRenderer* renderer;
    };

    void add(MeshRenderer& renderer);
    void remove(MeshRenderer& renderer);
    void note(MeshRenderer& renderer, uint8_t change);
    void noteMoved(MeshRenderer& renderer) { _moved[_movedCount++] = &renderer; }

    void takeChanges();
    void writeMoved();
    void sort();
    void collect(Geometry& geometry, uint32_t cullingMask);
    void build(Geometry& geometry, uint32_t cullingMask);
    static bool isSeen(const MeshRenderer& renderer, uint32_t cullingMask);
    static bool canShareCall(const DrawCall& call, const MeshRenderer& renderer);
    static void writePositions(const MeshRenderer& renderer, Vertex* out);
    static void writeVertices(const MeshRenderer& renderer, Vertex* out);

    std::vector<Entry> _entries;
    std::vector<MeshRenderer*> _changed;
    std::vector<MeshRenderer*> _seen;
    std::vector<MeshRenderer*> _moved;  // has capacity for all drawn renderers
    size_t _movedCount = 0;
    Geometry _screen;
    Geometry _picture;
    uint32_t _mask = 0;
    uint64_t _lastAge = 0;
    uint64_t _lastRevision = 0;
    bool _unsorted = false;
    bool _stale = true;
};

}  // namespace game::engine
