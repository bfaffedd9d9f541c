// What the scene looks like to a test: its draw calls, in their order.
#pragma once

#include <ranges>
#include <string>
#include <vector>

#include "platform/engine/Graphics.h"

namespace game::engine {

/// A draw call with all that it draws, on its own.
struct Drawn {
    Ref<const Material> material;
    std::string shader;
    Ref<Texture> texture;           ///< null: white
    MaterialProperties properties;  ///< of the material, with the renderer's over them
    int sourceBlend = 1;            ///< "SrcMode"
    int destinationBlend = 10;      ///< "DstMode"
    int writtenMask = 0;            ///< the id that the mask shader writes into the stencil
    int mask = 0;                   ///< it shows only where the stencil has this id; 0: everywhere
    Vec4 tint;                      ///< white where it is part of the vertices
    std::vector<Vertex> vertices;   ///< in world coordinates
    std::vector<uint32_t> indices;  ///< into these vertices

    Bounds bounds() const { return boundsOf(vertices | std::views::transform(&Vertex::position)); }
};

/// What the main camera sees now, whatever graphics are in use.
std::vector<Drawn> drawn();

std::vector<Drawn> drawnFrom(const Geometry& geometry);

}  // namespace game::engine
