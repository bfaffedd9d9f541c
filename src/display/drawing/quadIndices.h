#pragma once

#include <cstddef>
#include <span>

#include "platform/engine/Mesh.h"

namespace game::display {

/// As many as one mesh can hold.
constexpr size_t MAX_QUADS = 0x10000 / 4;

/// The triangles of so many quads, one after the other, each with its corners in the order bottom-left, bottom-right,
/// top-left, top-right. Throws std::length_error beyond MAX_QUADS.
std::span<const engine::Mesh::Index> quadIndices(size_t quadCount);

}  // namespace game::display
