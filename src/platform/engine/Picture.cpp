/*
 * Turns PNG and JPEG files into RGBA pixels with the bottom row first, and such pixels back into
 * files or a texture. decode() picks the decoder by the first bytes; each decoder reads the
 * header, has the size checked and room made, and only then unpacks the pixels. Failures reported
 * by the libraries end in refuse(), which throws, and the library records free themselves on the
 * way out.
 */
#include "platform/engine/Picture.h"

#include <fmt/format.h>
#include <png.h>
#include <turbojpeg.h>

#include <algorithm>
#include <memory>
#include <optional>
#include <stdexcept>

#include "platform/engine/Texture.h"
#include "platform/engine/decodePlainPng.h"
#include "platform/engine/zeroedBytes.h"

namespace game::engine {

namespace {

using ByteSpan = std::span<const std::byte>;

constexpr int BYTES_A_PIXEL = 4;

// Formats the reason into the exception's own text, so it may point into a library record that is
// freed while the exception travels.
[[noreturn]] void refuse(std::string_view why) {
    throw std::runtime_error(fmt::format("The picture can't be used: {}", why));
}

/// Room for the pixels, once the size is known to be one that a texture can have.
Picture withRoomFor(uint32_t width, uint32_t height) {
    constexpr uint32_t LARGEST = Texture::MAX_SIDE;
    // Stands before the allocation, so a header that claims a huge size costs no memory. A
    // negative size from the JPEG library, cast to unsigned, is too large and is refused here too.
    if (width < 1 || height < 1 || width > LARGEST || height > LARGEST) {
        refuse(fmt::format("its size is {} x {} pixels", width, height));
    }
    // Beginning with size_t keeps the whole product out of 32-bit arithmetic.
    const size_t byteCount = size_t{width} * height * BYTES_A_PIXEL;
    return {static_cast<int>(width), static_cast<int>(height), zeroedBytes(byteCount)};
}

/// Files begin with the top row, textures with the bottom one: both libraries turn the rows when asked.
png_int_32 pngRowsFromBottom(const Picture& picture) {
    // A negative stride tells libpng that the buffer starts with the bottom row; the pointer
    // passed is still the buffer's start. The stride counts components, which are single bytes
    // here: a width of 100 gives -400.
    return -picture.width * BYTES_A_PIXEL;
}
constexpr int JPEG_ROWS_FROM_BOTTOM = TJFLAG_BOTTOMUP;

/// The library's own record of one file.
struct PngFile : png_image {
    // libpng expects a zeroed record with its version set before the first call.
    PngFile() : png_image{} { version = PNG_IMAGE_VERSION; }
    ~PngFile() { png_image_free(this); }
    PngFile(const PngFile&) = delete;
    PngFile& operator=(const PngFile&) = delete;
};

Picture decodePng(ByteSpan file) {
    // An empty result isn't an error: libpng then reads the same file from its beginning.
    if (std::optional<Picture> plain = decodePlainPng(file)) {
        return std::move(*plain);
    }
    PngFile png;
    if (!png_image_begin_read_from_memory(&png, file.data(), file.size())) {
        refuse(png.message);
    }
    Picture picture = withRoomFor(png.width, png.height);
    // Makes libpng convert whatever the file holds, such as palettes, greys or 16-bit channels, to
    // 8-bit RGBA; pictures without transparency become opaque.
    png.format = PNG_FORMAT_RGBA;
    // 16-bit files that don't state their colour encoding are taken as sRGB instead of linear.
    // Reading the header sets up the flags, so this must come after it.
    png.flags |= PNG_IMAGE_FLAG_16BIT_sRGB;
    if (!png_image_finish_read(&png, nullptr, picture.pixels.data(), pngRowsFromBottom(picture), nullptr)) {
        refuse(png.message);
    }
    return picture;
}

// Lets unique_ptr close the library's handle on every way out, including a throw from refuse().
struct EndJpeg {
    void operator()(void* library) const { tjDestroy(library); }
};
using JpegLibrary = std::unique_ptr<void, EndJpeg>;

Picture decodeJpeg(ByteSpan file) {
    const JpegLibrary library(tjInitDecompress());
    const auto* bytes = reinterpret_cast<const unsigned char*>(file.data());
    int width = 0;
    int height = 0;
    int subsampling = 0;
    int colorSpace = 0;
    if (tjDecompressHeader3(library.get(), bytes, file.size(), &width, &height, &subsampling, &colorSpace) != 0) {
        refuse(tjGetErrorStr2(library.get()));
    }
    Picture picture = withRoomFor(static_cast<uint32_t>(width), static_cast<uint32_t>(height));
    // A missing end is only a warning, and the rest would be grey.
    constexpr int FLAGS = JPEG_ROWS_FROM_BOTTOM | TJFLAG_STOPONWARNING | TJFLAG_LIMITSCANS;
    auto* pixels = reinterpret_cast<unsigned char*>(picture.pixels.data());
    // The pitch of 0 means rows without padding, which matches the size of the buffer. The limit
    // on scans makes a progressive file with excessively many of them fail instead of taking very
    // long.
    if (tjDecompress2(library.get(), bytes, file.size(), pixels, width, 0, height, TJPF_RGBA, FLAGS) != 0) {
        refuse(tjGetErrorStr2(library.get()));
    }
    return picture;
}

bool startsWith(ByteSpan file, std::initializer_list<int> start) {
    // The length is tested first because first() may not reach beyond the span; a shorter file
    // simply doesn't match.
    return file.size() >= start.size() && std::ranges::equal(file.first(start.size()), start, {},
                                                             [](std::byte byte) { return std::to_integer<int>(byte); });
}

}  // namespace

Picture Picture::decode(ByteSpan file) {
    // Only chooses the decoder; whether the rest of the file is valid is found out there.
    if (startsWith(file, {0x89, 'P', 'N', 'G'})) {
        return decodePng(file);
    }
    if (startsWith(file, {0xFF, 0xD8, 0xFF})) {
        return decodeJpeg(file);
    }
    refuse("only PNG and JPEG files are read");
}

std::vector<std::byte> Picture::toPng() const {
    PngFile png;
    png.width = static_cast<png_uint_32>(width);
    png.height = static_cast<png_uint_32>(height);
    png.format = PNG_FORMAT_RGBA;
    // An upper bound for the file. Writing replaces it with the true size, to which the vector is
    // then cut.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
    std::vector<std::byte> file(size);
    if (!png_image_write_to_memory(&png, file.data(), &size, 0, pixels.data(), pngRowsFromBottom(*this), nullptr)) {
        refuse(png.message);
    }
    file.resize(size);
    return file;
}

std::vector<std::byte> Picture::toJpeg(int quality) const {
    const JpegLibrary library(tjInitCompress());
    // Room for the worst case at this subsampling, which must be the one used for compressing. As
    // TJFLAG_NOREALLOC forbids the library to replace the buffer, the result stays in the vector.
    std::vector<std::byte> file(tjBufSize(width, height, TJSAMP_420));
    auto* bytes = reinterpret_cast<unsigned char*>(file.data());
    unsigned long size = file.size();
    if (tjCompress2(library.get(), reinterpret_cast<const unsigned char*>(pixels.data()), width, 0, height, TJPF_RGBA,
                    &bytes, &size, TJSAMP_420, std::clamp(quality, 1, 100),
                    JPEG_ROWS_FROM_BOTTOM | TJFLAG_NOREALLOC) != 0) {
        refuse(tjGetErrorStr2(library.get()));
    }
    file.resize(size);
    return file;
}

Ref<Texture> Picture::toTexture() const {
    // The rows are in texture order already, so the pixels go over as they are.
    return Texture::create(width, height, TextureFormat::Rgba32, pixels);
}

}  // namespace game::engine
