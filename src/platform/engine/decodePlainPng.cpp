#include "platform/engine/decodePlainPng.h"

#include <libdeflate.h>

#include <algorithm>
#include <memory>
#include <string_view>

#include "platform/engine/Texture.h"
#include "platform/engine/zeroedBytes.h"

namespace game::engine {

namespace {

using ByteSpan = std::span<const std::byte>;

struct FreeDecompressor {
    void operator()(libdeflate_decompressor* decompressor) const { libdeflate_free_decompressor(decompressor); }
};

uint32_t numberAt(ByteSpan bytes, size_t start) {
    uint32_t number = 0;
    for (const std::byte byte : bytes.subspan(start, 4)) {
        number = number << 8 | std::to_integer<uint32_t>(byte);
    }
    return number;
}

/// A part of the file: its length, a type of four letters, the data and a checksum of both.
struct Chunk {
    std::string_view type;
    ByteSpan data;
};

/// Removes the next chunk from the rest of the file. Empty if that is damaged or cut off.
std::optional<Chunk> takeChunk(ByteSpan& rest) {
    constexpr size_t BYTES_AROUND_DATA = 12;
    if (rest.size() < BYTES_AROUND_DATA || numberAt(rest, 0) > rest.size() - BYTES_AROUND_DATA) {
        return {};
    }
    const size_t length = numberAt(rest, 0);
    const ByteSpan checked = rest.subspan(4, 4 + length);
    if (libdeflate_crc32(0, checked.data(), checked.size()) != numberAt(rest, 8 + length)) {
        return {};
    }
    rest = rest.subspan(BYTES_AROUND_DATA + length);
    return Chunk{asText(checked.first(4)), checked.subspan(4)};
}

/// The picture's size, without pixels. Empty if its format isn't the plain one.
std::optional<Picture> readHeader(const Chunk& chunk) {
    constexpr std::string_view PLAIN_FORMAT("\x08\x06\0\0\0", 5);
    constexpr uint32_t LARGEST = Texture::MAX_SIDE;
    if (chunk.type != "IHDR" || chunk.data.size() != 13 || asText(chunk.data.subspan(8)) != PLAIN_FORMAT) {
        return {};
    }
    const uint32_t width = numberAt(chunk.data, 0);
    const uint32_t height = numberAt(chunk.data, 4);
    if (width < 1 || height < 1 || width > LARGEST || height > LARGEST) {
        return {};
    }
    return Picture{static_cast<int>(width), static_cast<int>(height), {}};
}

/// Each row begins with the number of its filter, of which 0 is none. False if the data is damaged or filtered.
bool readRows(Picture& picture, ByteSpan packed) {
    const size_t rowBytes = static_cast<size_t>(picture.width) * 4;
    const size_t height = static_cast<size_t>(picture.height);
    Bytes rows = zeroedBytes(height * (1 + rowBytes));
    const std::unique_ptr<libdeflate_decompressor, FreeDecompressor> decompressor(libdeflate_alloc_decompressor());
    if (!decompressor || libdeflate_zlib_decompress(decompressor.get(), packed.data(), packed.size(), rows.data(),
                                                    rows.size(), nullptr) != LIBDEFLATE_SUCCESS) {
        return false;
    }
    picture.pixels = zeroedBytes(height * rowBytes);
    for (size_t y = 0; y < height; ++y) {
        const std::byte* const row = &rows[y * (1 + rowBytes)];
        if (*row != std::byte{0}) {
            return false;
        }
        std::copy_n(row + 1, rowBytes, &picture.pixels[(height - 1 - y) * rowBytes]);
    }
    return true;
}

}  // namespace

std::optional<Picture> decodePlainPng(ByteSpan file) {
    constexpr size_t SIGNATURE_BYTES = 8;
    ByteSpan rest = file.subspan(std::min(file.size(), SIGNATURE_BYTES));
    std::optional<Chunk> chunk = takeChunk(rest);
    std::optional<Picture> picture = chunk ? readHeader(*chunk) : std::nullopt;
    if (!picture) {
        return {};
    }
    Bytes packed;
    packed.reserve(rest.size());
    while ((chunk = takeChunk(rest)) && chunk->type != "IEND") {
        if (chunk->type == "IDAT") {
            packed.insert(packed.end(), chunk->data.begin(), chunk->data.end());
        } else if (chunk->type != "sRGB") {
            return {};  // it may change the colours
        }
    }
    return chunk && readRows(*picture, packed) ? std::move(picture) : std::nullopt;
}

}  // namespace game::engine
