#pragma once

#include <optional>
#include <span>

#include "platform/engine/Picture.h"

namespace game::engine {

/// Reads PNG files as the build packs them (8 bits for each of red, green, blue and alpha, neither filtered nor
/// interlaced) three times as quickly as libpng. Empty for any other file, and for a damaged one.
std::optional<Picture> decodePlainPng(std::span<const std::byte> file);

}  // namespace game::engine
