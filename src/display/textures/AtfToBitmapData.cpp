/*
 * Unpacks DXT1 or DXT5 data on the CPU into four bytes per pixel. decode() lets AtfReader find the
 * data, checks its length, then decodes one block of 4 by 4 pixels after another and copies its
 * rows into the picture. The file starts with the top row but the picture is filled from the
 * bottom, so rows are flipped on the way. convertToBitmap() wraps the result as a texture.
 */
#include "display/textures/AtfToBitmapData.h"

#include <cstring>
#include <stdexcept>

#include "display/textures/AtfReader.h"

namespace game::display {

namespace {

constexpr int BLOCK_SIDE = 4;

using Block = std::span<const std::byte>;

struct Pixel {
    uint8_t red = 0;
    uint8_t green = 0;
    uint8_t blue = 0;
    uint8_t alpha = 0xFF;
};
// Pixels are copied into the picture as raw bytes, so the struct must have no padding.
static_assert(sizeof(Pixel) == 4);

// Numbers in a block are little-endian.
uint32_t readNumber(Block block, size_t offset, size_t byteCount) {
    uint32_t number = 0;
    for (size_t i = byteCount; i-- > 0;) {
        number = number << 8 | std::to_integer<uint32_t>(block[offset + i]);
    }
    return number;
}

// Widens 5, 6 and 5 bits to bytes by shifting. The low bits stay 0, so the brightest colour is
// 248, 252, 248.
Pixel fromRgb565(uint32_t color) {
    return {static_cast<uint8_t>((color >> 11) << 3), static_cast<uint8_t>((color >> 5 & 0x3F) << 2),
            static_cast<uint8_t>((color & 0x1F) << 3)};
}

// Mixes two colours or alphas: `a` has `weight` of `total` parts.
uint8_t mixed(uint8_t a, uint8_t b, int weight, int total) {
    return static_cast<uint8_t>((a * weight + b * (total - weight)) / total);
}

// Alpha isn't mixed: the result keeps the default of 0xFF, and decodeAlphas() sets it later for
// DXT5.
Pixel mixed(Pixel a, Pixel b, int weight, int total) {
    return {mixed(a.red, b.red, weight, total), mixed(a.green, b.green, weight, total),
            mixed(a.blue, b.blue, weight, total)};
}

using Pixels = std::array<Pixel, BLOCK_SIDE * BLOCK_SIDE>;

// With `threeColors`, as in DXT1, a block whose first colour isn't greater than the second has only one mixture, and
// black.
Pixels decodeColors(Block block, bool threeColors) {
    const uint32_t first = readNumber(block, 0, 2);
    const uint32_t second = readNumber(block, 2, 2);
    const Pixel a = fromRgb565(first);
    const Pixel b = fromRgb565(second);
    // Entries 2 and 3 lie one and two thirds of the way from `a` to `b`: reds of 240 and 0 give
    // 160 and 80.
    std::array<Pixel, 4> palette{a, b, mixed(a, b, 2, 3), mixed(a, b, 1, 3)};
    if (threeColors && first <= second) {
        palette[2] = mixed(a, b, 1, 2);
        palette[3] = {};
    }
    // 16 indices of 2 bits each, the first pixel in the lowest bits, row by row from the top left.
    uint32_t indices = readNumber(block, 4, 4);
    Pixels pixels;
    for (Pixel& pixel : pixels) {
        pixel = palette[indices & 3];
        indices >>= 2;
    }
    return pixels;
}

// With `a` greater than `b`, six mixtures fill entries 2 to 7: 140 and 0 give 120 first. Otherwise
// there are four mixtures, and the last two entries are fully transparent and fully opaque. The
// order of the two values is thus part of the data and mustn't be normalized.
std::array<uint8_t, 8> alphaPalette(uint8_t a, uint8_t b) {
    std::array<uint8_t, 8> palette{a, b};
    const int steps = a > b ? 7 : 5;
    for (int i = 1; i < steps; ++i) {
        palette[static_cast<size_t>(i) + 1] = mixed(a, b, steps - i, steps);
    }
    if (steps == 5) {
        palette[6] = 0;
        palette[7] = 0xFF;
    }
    return palette;
}

void decodeAlphas(Block block, Pixels& pixels) {
    const auto palette = alphaPalette(std::to_integer<uint8_t>(block[0]), std::to_integer<uint8_t>(block[1]));
    // 16 indices of 3 bits make 48 bits, more than readNumber() can return, so they are read in
    // two halves.
    uint64_t indices = readNumber(block, 2, 3) | uint64_t{readNumber(block, 5, 3)} << 24;
    for (Pixel& pixel : pixels) {
        pixel.alpha = palette[indices & 7];
        indices >>= 3;
    }
}

Pixels decodeDxt1(Block block) {
    return decodeColors(block, true);
}

// The alphas take the first 8 bytes and the colours the last 8. Colours are decoded first, because
// they create the pixels whose alpha is then overwritten.
Pixels decodeDxt5(Block block) {
    Pixels pixels = decodeColors(block.subspan(8), false);
    decodeAlphas(block, pixels);
    return pixels;
}

}  // namespace

engine::Picture AtfToBitmapData::decode(std::span<const std::byte> data) {
    const AtfReader atf(data);
    const auto texture = atf.getTextureData();
    const bool hasAlpha = texture && texture->format == engine::TextureFormat::Dxt5;
    if (!hasAlpha && !(texture && texture->format == engine::TextureFormat::Dxt1)) {
        throw std::invalid_argument("Atf doesn't contains DXT data");
    }
    const size_t width = static_cast<size_t>(atf.width());
    const size_t height = static_cast<size_t>(atf.height());
    const size_t columns = width / BLOCK_SIDE;
    const size_t blockCount = columns * (height / BLOCK_SIDE);
    const size_t blockSize = hasAlpha ? 16 : 8;
    // Checked before the loop, which takes subspans without a check of its own. A DXT1 picture of
    // 8 by 8 pixels has 4 blocks and needs 32 bytes.
    if (texture->data.size() < blockCount * blockSize) {
        throw std::invalid_argument("ATF picture is cut short");
    }

    engine::Picture picture{atf.width(), atf.height(), std::vector<std::byte>(width * height * sizeof(Pixel))};
    for (size_t i = 0; i < blockCount; ++i) {
        const Block block = texture->data.subspan(i * blockSize, blockSize);
        const Pixels pixels = hasAlpha ? decodeDxt5(block) : decodeDxt1(block);
        const size_t left = i % columns * BLOCK_SIDE;
        // The picture row for the block's first row; further rows go downwards from it. With a
        // height of 8, the first row of blocks fills rows 7 to 4 and the second fills 3 to 0.
        const size_t top = height - 1 - i / columns * BLOCK_SIDE;
        for (size_t row = 0; row < BLOCK_SIDE; ++row) {
            std::memcpy(&picture.pixels[((top - row) * width + left) * sizeof(Pixel)], &pixels[row * BLOCK_SIDE],
                        BLOCK_SIDE * sizeof(Pixel));
        }
    }
    return picture;
}

Ref<NativeTextureWrapper> AtfToBitmapData::convertToBitmap(std::span<const std::byte> data) {
    return NativeTextureWrapper::getTextureWrapper(decode(data).toTexture());
}

}  // namespace game::display
