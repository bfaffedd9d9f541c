/*
 * Keeps one shared index list that only grows and returns its beginning, so a span stays valid
 * only until a larger request makes the list reallocate.
 */
#include "display/drawing/quadIndices.h"

#include <fmt/format.h>

#include <stdexcept>

namespace game::display {

std::span<const engine::Mesh::Index> quadIndices(size_t quadCount) {
    static std::vector<engine::Mesh::Index> indices;
    if (quadCount > MAX_QUADS) {
        throw std::length_error(fmt::format("{} quads don't fit into one mesh", quadCount));
    }
    for (size_t quad = indices.size() / 6; quad < quadCount; ++quad) {
        // Quad 1 gets 6, 7, 5, 6, 5, 4.
        for (const size_t corner : {2, 3, 1, 2, 1, 0}) {
            indices.push_back(static_cast<engine::Mesh::Index>(quad * 4 + corner));
        }
    }
    return std::span(indices).first(quadCount * 6);
}

}  // namespace game::display
