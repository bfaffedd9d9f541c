#pragma once

#include <cstddef>
#include <span>

#include "platform/engine/Mesh.h"

namespace game::display {

/// The most quads that one mesh can hold.
constexpr size_t MAX_QUADS = 0x10000 / 4;

/// The triangle indices of `quadCount` consecutive quads, each with its corners in the order bottom-left, bottom-right,
/// top-left, top-right. Throws std::length_error beyond MAX_QUADS.
std::span<const engine::Mesh::Index> quadIndices(size_t quadCount);

}  // namespace game::display
