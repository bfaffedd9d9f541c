// The pixels of picture files.
#pragma once

#include <cstddef>
#include <span>
#include <vector>

#include "platform/base/Object.h"

namespace game::engine {

class Texture;

/// Four bytes a pixel: red, green, blue, alpha. The first row is the bottom one, as in textures.
struct Picture {
    int width = 0;
    int height = 0;
    std::vector<std::byte> pixels;

    /// Reads the bytes of a PNG or JPEG file. Throws std::runtime_error with one clear message when they are damaged,
    /// cut off, of another kind, or a picture larger than textures can be.
    static Picture decode(std::span<const std::byte> file);

    std::vector<std::byte> toPng() const;
    /// Drops the alpha. The quality goes from 0 to 100.
    std::vector<std::byte> toJpeg(int quality) const;

    Ref<Texture> toTexture() const;
};

}  // namespace game::engine
