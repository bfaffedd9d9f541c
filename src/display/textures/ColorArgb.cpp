/*
 * Converts colours between packed integers and float channels, and does arithmetic on all four
 * channels, alpha included. Results aren't clamped until they are packed, so differences and rates
 * of change may be negative.
 */
#include "display/textures/ColorArgb.h"

#include <algorithm>

namespace game::display {

namespace {

float channel(uint32_t color, int shift) {
    return static_cast<float>(color >> shift & 0xFF) / 255;
}

// Rounds down, so 0.5 becomes 127. Negative values and NaN fail the comparison and become 0, which
// keeps the cast defined.
uint32_t toByte(float value) {
    return value > 0 ? static_cast<uint32_t>(std::min(value, 1.0f) * 255) : 0;
}

}  // namespace

ColorArgb ColorArgb::fromRgb(uint32_t color) {
    return fromArgb(color | 0xFF000000);
}

ColorArgb ColorArgb::fromArgb(uint32_t color) {
    return {channel(color, 16), channel(color, 8), channel(color, 0), channel(color, 24)};
}

uint32_t ColorArgb::toRgb() const {
    return toByte(red) << 16 | toByte(green) << 8 | toByte(blue);
}

uint32_t ColorArgb::toArgb() const {
    return toByte(alpha) << 24 | toRgb();
}

ColorArgb operator+(const ColorArgb& a, const ColorArgb& b) {
    return {a.red + b.red, a.green + b.green, a.blue + b.blue, a.alpha + b.alpha};
}

ColorArgb operator-(const ColorArgb& a, const ColorArgb& b) {
    return a + b * -1;
}

ColorArgb operator*(const ColorArgb& color, float factor) {
    return {color.red * factor, color.green * factor, color.blue * factor, color.alpha * factor};
}

}  // namespace game::display
