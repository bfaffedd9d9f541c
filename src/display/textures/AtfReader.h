#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>

#include "platform/engine/Texture.h"

namespace game::display {

/// A GPU-compressed picture. The first row is the top one.
struct AtfTextureData {
    engine::TextureFormat format;
    std::span<const std::byte> data;
};

/// Reads ATF files, which hold one picture in several GPU compression formats. Sizes are powers of two.
class AtfReader {
public:
    /// The data must outlive the reader. Throws std::invalid_argument if it has no ATF header.
    explicit AtfReader(std::span<const std::byte> data);

    int width() const { return _width; }
    int height() const { return _height; }

    /// The full-size picture in the first format that the file carries; none in a file without pictures. Throws
    /// std::invalid_argument when the file is truncated, or holds pictures that aren't GPU-compressed.
    std::optional<AtfTextureData> getTextureData() const;

private:
    uint32_t readNumber(size_t offset, size_t byteCount) const;
    int readSide(size_t offset) const;

    std::span<const std::byte> _data;
    size_t _blocks = 0;  // the offset of the picture blocks
    int _version = 0;
    int _format = 0;
    int _width = 0;
    int _height = 0;
    int _mipCount = 0;
};

}  // namespace game::display
