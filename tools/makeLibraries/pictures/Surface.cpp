/*
 * Carries pixels between Bitmap, with straight colours in separate bytes, and cairo's surfaces,
 * with premultiplied colours in 32-bit words that hold alpha in the top byte. Cairo is told after
 * its memory was written to directly, and is made to finish its drawing before the memory is read.
 */
#include "tools/makeLibraries/pictures/Surface.h"

#include <fmt/format.h>

#include <stdexcept>

namespace game::tools {

Surface::Surface(int width, int height) {
    cairo_surface_t* const surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height);
    _context.reset(cairo_create(surface));
    cairo_surface_destroy(surface);  // the context keeps it
    // A surface that failed passes its error on to the context, so one check covers both.
    if (cairo_status(context()) != CAIRO_STATUS_SUCCESS) {
        throw std::runtime_error(fmt::format("a picture of {} x {} pixels can't be drawn", width, height));
    }
}

Surface::Surface(const Bitmap& bitmap) : Surface(bitmap.width, bitmap.height) {
    for (int y = 0; y < bitmap.height; ++y) {
        uint32_t* const target = row(y);
        for (int x = 0; x < bitmap.width; ++x) {
            const Bitmap::Pixel pixel = bitmap.at(x, y);
            // Adding 127 rounds to the nearest: 200 at alpha 128 becomes 25727 / 255 = 100.
            // toBitmap() turns that into 25564 / 128 = 199, so a round trip can lose a little.
            const auto premultiplied = [&](uint32_t colour) { return (colour * pixel.alpha + 127) / 255; };
            target[x] = uint32_t{pixel.alpha} << 24 | premultiplied(pixel.red) << 16 | premultiplied(pixel.green) << 8 |
                        premultiplied(pixel.blue);
        }
    }
    cairo_surface_mark_dirty(get());
}

Bitmap Surface::toBitmap() const {
    cairo_surface_flush(get());
    Bitmap bitmap(cairo_image_surface_get_width(get()), cairo_image_surface_get_height(get()));
    for (int y = 0; y < bitmap.height; ++y) {
        const uint32_t* const source = row(y);
        for (int x = 0; x < bitmap.width; ++x) {
            const uint32_t alpha = source[x] >> 24;
            const auto straight = [&](int shift) {
                return static_cast<uint8_t>(((source[x] >> shift & 0xFF) * 255 + alpha / 2) / alpha);
            };
            // Keeps straight() from dividing by zero; a transparent pixel stays all zero.
            if (alpha != 0) {
                bitmap.at(x, y) = {straight(16), straight(8), straight(0), static_cast<uint8_t>(alpha)};
            }
        }
    }
    return bitmap;
}

uint32_t* Surface::row(int y) const {
    // The stride is in bytes and may exceed four per pixel, so the offset is added before the
    // cast.
    const ptrdiff_t stride = cairo_image_surface_get_stride(get());
    return reinterpret_cast<uint32_t*>(cairo_image_surface_get_data(get()) + y * stride);
}

}  // namespace game::tools
