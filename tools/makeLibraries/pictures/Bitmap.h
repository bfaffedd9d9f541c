#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "platform/base/Bytes.h"

namespace game::tools {

/// A picture's pixels, top row first, with colours that are not premultiplied.
struct Bitmap {
    struct Pixel {
        uint8_t red = 0;
        uint8_t green = 0;
        uint8_t blue = 0;
        uint8_t alpha = 0;
    };

    Bitmap() = default;
    /// Transparent all over.
    Bitmap(int columns, int rows) : width(columns), height(rows), pixels(static_cast<size_t>(columns) * rows) {}

    Pixel& at(int x, int y) { return pixels[static_cast<size_t>(y) * width + x]; }
    const Pixel& at(int x, int y) const { return pixels[static_cast<size_t>(y) * width + x]; }

    /// Copies another bitmap with its upper left corner at this place. What lies outside is cut off.
    void paste(const Bitmap& other, int x, int y);

    /// These three throw std::runtime_error.
    static Bitmap fromPng(std::span<const std::byte> file);
    Bytes toPng() const;
    Bytes toJpeg() const;

    int width = 0;
    int height = 0;
    float density = 1;  ///< pixels for one unit of the size that the game shows it at
    std::vector<Pixel> pixels;
};

}  // namespace game::tools
