/*
 * Converts between pixels in memory and PNG or JPEG files with libpng's simplified interface and
 * TurboJPEG, and copies one bitmap into another. The codecs work directly on `pixels`, as rows of
 * four bytes per pixel without padding.
 */
#include "tools/makeLibraries/pictures/Bitmap.h"

#include <fmt/format.h>
#include <png.h>
#include <turbojpeg.h>

#include <algorithm>
#include <stdexcept>

namespace game::tools {

void Bitmap::paste(const Bitmap& other, int x, int y) {
    // Pasting 10 columns at x = -3 into a width of 5 gives left 0 and right 5, read from the
    // source's column 3 on. When nothing overlaps, `left < right` keeps the loop from copying.
    const int left = std::max(x, 0);
    const int right = std::min(x + other.width, width);
    for (int row = std::max(y, 0); left < right && row < std::min(y + other.height, height); ++row) {
        std::copy_n(&other.at(left - x, row - y), right - left, &at(left, row));
    }
}

Bitmap Bitmap::fromPng(std::span<const std::byte> file) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (png_image_begin_read_from_memory(&image, file.data(), file.size())) {
        // The size is known only after the first step, and the format has to be set before the
        // second, which converts to it. A failure of either ends at the throw below.
        image.format = PNG_FORMAT_RGBA;
        Bitmap bitmap(static_cast<int>(image.width), static_cast<int>(image.height));
        if (png_image_finish_read(&image, nullptr, bitmap.pixels.data(), 0, nullptr)) {
            return bitmap;
        }
    }
    throw std::runtime_error(fmt::format("not a PNG file: {}", image.message));
}

Bytes Bitmap::toPng() const {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.width = static_cast<png_uint_32>(width);
    image.height = static_cast<png_uint_32>(height);
    image.format = PNG_FORMAT_RGBA;
    image.flags = PNG_IMAGE_FLAG_FAST;  // a little larger, but several times quicker to write, and quicker to load
    // This is an upper limit; the write sets `size` to the bytes really used, and the rest is cut
    // off.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    Bytes file(size);
    if (!png_image_write_to_memory(&image, file.data(), &size, 0, pixels.data(), 0, nullptr)) {
        throw std::runtime_error(fmt::format("a PNG file can't be written: {}", image.message));
    }
    file.resize(size);
    file.shrink_to_fit();
    return file;
}

Bytes Bitmap::toJpeg() const {
    constexpr int QUALITY = 88;
    Bytes file(tjBufSize(width, height, TJSAMP_420));
    auto* bytes = reinterpret_cast<uint8_t*>(file.data());
    unsigned long size = file.size();
    const tjhandle library = tjInitCompress();
    // RGBX skips the fourth byte, so alpha is lost and transparent black becomes opaque black.
    // NOREALLOC keeps the library from replacing the vector's memory, for which tjBufSize() has
    // given the worst case.
    const int failed = tjCompress2(library, reinterpret_cast<const uint8_t*>(pixels.data()), width, 0, height,
                                   TJPF_RGBX, &bytes, &size, TJSAMP_420, QUALITY, TJFLAG_NOREALLOC);
    tjDestroy(library);
    if (failed != 0) {
        throw std::runtime_error("a JPEG file can't be written");
    }
    file.resize(size);
    return file;
}

}  // namespace game::tools
