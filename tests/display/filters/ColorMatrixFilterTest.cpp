/*
 * Tests the color matrix by calculation alone, without drawing: each case changes a fresh filter,
 * and through() then applies the resulting matrix to one color.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "display/filters/ColorMatrixFilter.h"

namespace game::display {
namespace {

/// Applies the filter's matrix to a colour in the form 0xRRGGBB.
uint32_t through(const ColorMatrixFilter& filter, uint32_t color) {
    const ColorMatrixFilter::ColorMatrix& m = filter.matrix();
    uint32_t result = 0;
    for (size_t row = 0; row < 15; row += 5) {
        float channel = m[row + 3] * 255 + m[row + 4];
        for (size_t i = 0; i < 3; ++i) {
            channel += m[row + i] * static_cast<float>(color >> (16 - 8 * i) & 0xFF);
        }
        result = result << 8 | static_cast<uint32_t>(std::lround(std::clamp(channel, 0.0F, 255.0F)));
    }
    return result;
}

TEST(ColorMatrixFilter, adjustsColors) {
    using Adjust = void (*)(ColorMatrixFilter&);
    // Brightness 0.1 adds 25.5, so 0x10 = 16 becomes 41.5, rounded to 42 = 0x2A. Contrast 1
    // doubles the distance from 128: 0x70 = 112 becomes 96 = 0x60, and 0xFF is clamped. The two
    // cases with invert() and brightness -1 show that adjustments work in the order of the calls:
    // white goes to 0 and back to 255 in one, to 0 and below in the other.
    const struct {
        Adjust adjust;
        uint32_t before;
        uint32_t after;
    } cases[] = {
        {[](ColorMatrixFilter& f) { f.adjustBrightness(0.1F); }, 0x102030, 0x2A3A4A},
        {[](ColorMatrixFilter& f) { f.adjustSaturation(-1); }, 0xFF0000, 0x4C4C4C},
        {[](ColorMatrixFilter& f) { f.adjustContrast(1); }, 0x7090FF, 0x60A0FF},
        {[](ColorMatrixFilter& f) { f.invert(); }, 0x102030, 0xEFDFCF},
        {[](ColorMatrixFilter& f) { f.adjustHue(1); }, 0xFF0000, 0x009898},
        {[](ColorMatrixFilter& f) { f.adjustHue(0.5F); }, 0xFFFFFF, 0xFFFFFF},
        {[](ColorMatrixFilter& f) { f.tint(0xFF8000); }, 0xFFFFFF, 0xFF8000},
        {[](ColorMatrixFilter& f) { f.tint(0xFF0000, 0); }, 0x102030, 0x102030},
        {[](ColorMatrixFilter& f) { f.adjustBrightness(-1).invert(); }, 0xFFFFFF, 0xFFFFFF},
        {[](ColorMatrixFilter& f) { f.invert().adjustBrightness(-1); }, 0xFFFFFF, 0x000000},
        {[](ColorMatrixFilter& f) { f.invert().reset(); }, 0x102030, 0x102030},
    };
    for (const auto& each : cases) {
        ColorMatrixFilter filter;
        each.adjust(filter);
        EXPECT_EQ(through(filter, each.before), each.after) << "case " << &each - cases;
    }
}

}  // namespace
}  // namespace game::display
