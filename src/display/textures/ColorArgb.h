#pragma once

#include <cstdint>

namespace game::display {

/// Channels from 0 to 1. They may leave that range, and are clamped when converted to bytes.
struct ColorArgb {
    float red = 0;
    float green = 0;
    float blue = 0;
    float alpha = 0;

    static ColorArgb fromRgb(uint32_t color);   ///< 0xRRGGBB, opaque
    static ColorArgb fromArgb(uint32_t color);  ///< 0xAARRGGBB
    uint32_t toRgb() const;
    uint32_t toArgb() const;

    friend ColorArgb operator+(const ColorArgb& a, const ColorArgb& b);
    friend ColorArgb operator-(const ColorArgb& a, const ColorArgb& b);
    friend ColorArgb operator*(const ColorArgb& color, float factor);
    friend bool operator==(const ColorArgb&, const ColorArgb&) = default;
};

}  // namespace game::display
