/*
 * Turns the geometry of the draw list into copies of its draw calls that stand on their own, in
 * the same order. For each call the material's properties are merged with the call's own, blending
 * and stencil ids are read from the result, and the call's slice of the shared vertices is cut
 * out.
 */
#include "platform/engine/Drawn.h"

#include "platform/engine/DrawList.h"

namespace game::engine {

namespace {

Drawn describe(const Geometry& geometry, const DrawCall& call) {
    Drawn result;
    result.material = refTo(call.material);
    result.shader = call.material->shader();
    result.texture = call.material->mainTexture();
    result.tint = call.tint;
    result.properties = call.material->properties();
    for (const auto& [name, value] : *call.properties) {
        result.properties.set(name, value);
    }

    result.sourceBlend = result.properties.integer("SrcMode", result.sourceBlend);
    result.destinationBlend = result.properties.integer("DstMode", result.destinationBlend);
    // The id counts as written or as required, depending on the material; if it does neither, both
    // fields stay 0.
    const int id = result.properties.integer("_MaskId", 0);
    if (call.material->writesStencil()) {
        result.writtenMask = id;
    } else if (result.properties.integer("_StencilComp", 0) == 3) {
        result.mask = id;
    }

    const auto firstVertex = geometry.vertices.begin() + call.firstVertex;
    result.vertices.assign(firstVertex, firstVertex + call.vertexCount);
    for (uint32_t i = 0; i < call.indexCount; ++i) {
        // Shared indices count from the start of all vertices, these from the call's first one:
        // with firstVertex 8, index 10 becomes 2.
        result.indices.push_back(geometry.indices[call.firstIndex + i] - call.firstVertex);
    }
    return result;
}

}  // namespace

std::vector<Drawn> drawnFrom(const Geometry& geometry) {
    std::vector<Drawn> result;
    for (const DrawCall& call : geometry.calls) {
        result.push_back(describe(geometry, call));
    }
    return result;
}

std::vector<Drawn> drawn() {
    return drawnFrom(DrawList::current().screen(Camera{}.cullingMask));
}

}  // namespace game::engine
