// What the scene looks like to a test: its draw calls, in their order.
#pragma once

#include <ranges>
#include <string>
#include <vector>

#include "platform/engine/Graphics.h"

namespace game::engine {

/// A self-contained copy of a draw call and its vertices.
struct Drawn {
    Ref<const Material> material;
    std::string shader;
    Ref<Texture> texture;           ///< null: white
    MaterialProperties properties;  ///< the material's, overridden by the renderer's
    int sourceBlend = 1;            ///< "SrcMode"
    int destinationBlend = 10;      ///< "DstMode"
    int writtenMask = 0;            ///< the id that the mask shader writes into the stencil
    int mask = 0;                   ///< it shows only where the stencil has this id; 0: everywhere
    Vec4 tint;                      ///< white if the tint is baked into the vertices
    std::vector<Vertex> vertices;   ///< in world coordinates
    std::vector<uint32_t> indices;  ///< into these vertices

    Bounds bounds() const { return boundsOf(vertices | std::views::transform(&Vertex::position)); }
};

/// The main camera's current draw calls, with any graphics back end.
std::vector<Drawn> drawn();

std::vector<Drawn> drawnFrom(const Geometry& geometry);

}  // namespace game::engine
