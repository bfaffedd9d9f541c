/*
 * Parses the header of an ATF file once, in the constructor, and finds the first filled data block
 * on request. Both steps go through readNumber(), which checks the bounds and reads big-endian, so
 * a short file ends in an exception. The result is a view into the caller's bytes, not a copy.
 */
#include "display/textures/AtfReader.h"

#include <fmt/format.h>

#include <cstring>
#include <stdexcept>

namespace game::display {

using engine::TextureFormat;

namespace {

constexpr int RAW_COMPRESSED = 3;
constexpr int RAW_COMPRESSED_ALPHA = 5;

struct BlockFormats {
    TextureFormat opaque;
    TextureFormat withAlpha;
};

// The formats of the data blocks in each mipmap level, in the file's order. Files before version 3 lack the last one.
constexpr BlockFormats BLOCK_FORMATS[] = {{TextureFormat::Dxt1, TextureFormat::Dxt5},
                                          {TextureFormat::Pvrtc4Rgb, TextureFormat::Pvrtc4Rgba},
                                          {TextureFormat::Etc1Rgb4, TextureFormat::Etc1Rgb4},
                                          {TextureFormat::Etc2Rgb, TextureFormat::Etc2Rgba8}};

}  // namespace

AtfReader::AtfReader(std::span<const std::byte> data) : _data(data) {
    if (data.size() < 3 || std::memcmp(data.data(), "ATF", 3) != 0) {
        throw std::invalid_argument("ATF signature not found");
    }
    // A file with a version has 0xFF in byte 6, where older files have their format. The header
    // fields therefore start at byte 12 or byte 6.
    const bool hasVersion = readNumber(6, 1) == 0xFF;
    _version = hasVersion ? static_cast<int>(readNumber(7, 1)) : 0;
    const size_t header = hasVersion ? 12 : 6;
    // The top bit isn't part of the format number.
    _format = static_cast<int>(readNumber(header, 1) & 0x7F);
    _width = readSide(header + 1);
    _height = readSide(header + 2);
    _mipCount = static_cast<int>(readNumber(header + 3, 1));
    _blocks = header + 4;
}

std::optional<AtfTextureData> AtfReader::getTextureData() const {
    if (_mipCount < 1) {
        return {};
    }
    if (_format != RAW_COMPRESSED && _format != RAW_COMPRESSED_ALPHA) {
        throw std::invalid_argument(fmt::format("ATF format {} is not supported", _format));
    }
    const size_t lengthSize = _version == 0 ? 3 : 4;
    const size_t blocksOfLevel = _version < 3 ? 3 : 4;
    // Only the blocks of the first mipmap level, the full-size one, are walked. Each is a length
    // followed by that many bytes, and a length of 0 means the format is absent.
    size_t offset = _blocks;
    for (const BlockFormats& formats : std::span(BLOCK_FORMATS).first(blocksOfLevel)) {
        const size_t length = readNumber(offset, lengthSize);
        offset += lengthSize;
        // The subtraction can't wrap around, because readNumber() has already checked that the
        // length field ends within the data.
        if (length > _data.size() - offset) {
            throw std::invalid_argument("Block length exceeds ATF file length");
        }
        if (length > 0) {
            return AtfTextureData{_format == RAW_COMPRESSED ? formats.opaque : formats.withAlpha,
                                  _data.subspan(offset, length)};
        }
    }
    return {};
}

uint32_t AtfReader::readNumber(size_t offset, size_t byteCount) const {
    if (offset + byteCount > _data.size()) {
        throw std::invalid_argument("ATF file is cut short");
    }
    uint32_t number = 0;
    for (const std::byte byte : _data.subspan(offset, byteCount)) {
        number = number << 8 | std::to_integer<uint32_t>(byte);
    }
    return number;
}

// The byte holds the exponent of the side: 10 gives 1 << 10 = 1024 pixels. The mask keeps the
// shift below 32, beyond which it would be undefined.
int AtfReader::readSide(size_t offset) const {
    const uint32_t side = uint32_t{1} << (readNumber(offset, 1) & 0x1F);
    if (side > engine::Texture::MAX_SIDE) {
        throw std::invalid_argument(fmt::format("ATF picture with a side of {} pixels", side));
    }
    return static_cast<int>(side);
}

}  // namespace game::display
