/*
 * Builds a matrix for each colour adjustment and multiplies it onto the stored one in concat(), so
 * the order of calls matters. Changes pass through setMatrix(), which also marks the picture for
 * redrawing. The material sees none of this until activate() splits the matrix into weights and
 * offsets for the filter's single pass.
 */
#include "display/filters/ColorMatrixFilter.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "display/drawing/Color.h"

namespace game::display {

namespace {

// The share of each channel in a colour's brightness.
constexpr float LUMA_R = 0.299F;
constexpr float LUMA_G = 0.587F;
constexpr float LUMA_B = 0.114F;

/// The shares of red, green and blue in one channel of the result.
using Mixture = std::array<float, 3>;

ColorMatrixFilter::ColorMatrix mixing(const Mixture& red, const Mixture& green, const Mixture& blue) {
    return {red[0],   red[1],   red[2],   0, 0,  //
            green[0], green[1], green[2], 0, 0,  //
            blue[0],  blue[1],  blue[2],  0, 0,  //
            0,        0,        0,        1, 0};
}

}  // namespace

void ColorMatrixFilter::setMatrix(const ColorMatrix& matrix) {
    _matrix = matrix;
    invalidate();
}

ColorMatrixFilter& ColorMatrixFilter::reset() {
    setMatrix(IDENTITY);
    return *this;
}

ColorMatrixFilter& ColorMatrixFilter::concat(const ColorMatrix& next) {
    ColorMatrix result{};
    for (size_t row = 0; row < 20; row += 5) {
        for (size_t column = 0; column < 5; ++column) {
            // The stored matrix is read for every cell, so the product is gathered in a separate
            // array. Alpha is the fourth factor; the offsets have no row of their own.
            for (size_t i = 0; i < 4; ++i) {
                result[row + column] += next[row + i] * _matrix[i * 5 + column];
            }
        }
        // The old offset has gone through the new weights like a colour, and the new one comes on
        // top: invert() after adjustBrightness(0.2F) gives -1 * 51 + 255 = 204.
        result[row + 4] += next[row + 4];
    }
    setMatrix(result);
    return *this;
}

ColorMatrixFilter& ColorMatrixFilter::invert() {
    return concat({-1, 0,  0,  0, 255,  //
                   0,  -1, 0,  0, 255,  //
                   0,  0,  -1, 0, 255,  //
                   0,  0,  0,  1, 0});
}

// A negative amount pushes channels away from their brightness, a positive one towards it. At -1,
// tint() keeps nothing of the channels and sets all three to the brightness, which is grey.
ColorMatrixFilter& ColorMatrixFilter::adjustSaturation(float saturation) {
    return tint(Color::WHITE, -saturation);
}

ColorMatrixFilter& ColorMatrixFilter::adjustContrast(float contrast) {
    const float s = contrast + 1;
    // Keeps 128 fixed while other values move away from it or towards it. A contrast of 1 gives s
    // = 2 and o = -128, so 128 stays and 64 becomes 0.
    const float o = 128 * (1 - s);
    return concat({s, 0, 0, 0, o,  //
                   0, s, 0, 0, o,  //
                   0, 0, s, 0, o,  //
                   0, 0, 0, 1, 0});
}

ColorMatrixFilter& ColorMatrixFilter::adjustBrightness(float brightness) {
    const float o = brightness * 255;
    return concat({1, 0, 0, 0, o,  //
                   0, 1, 0, 0, o,  //
                   0, 0, 1, 0, o,  //
                   0, 0, 0, 1, 0});
}

ColorMatrixFilter& ColorMatrixFilter::adjustHue(float hue) {
    const float c = std::cos(hue * std::numbers::pi_v<float>);
    const float s = std::sin(hue * std::numbers::pi_v<float>);
    const auto turned = [c, s](float luma, float cosine, float sine) { return luma + cosine * c + sine * s; };
    // The three numbers of each kind add up to 0 across a row for cosine and sine, and to 1 for
    // luma, so greys keep their value at any angle. With hue 0, the red row is 0.299 + 0.701, 0
    // and 0.
    return concat(
        mixing({turned(LUMA_R, 0.701F, -LUMA_R), turned(LUMA_G, -LUMA_G, -LUMA_G), turned(LUMA_B, -LUMA_B, 0.886F)},
               {turned(LUMA_R, -LUMA_R, 0.143F), turned(LUMA_G, 0.413F, 0.14F), turned(LUMA_B, -LUMA_B, -0.283F)},
               {turned(LUMA_R, -LUMA_R, -0.701F), turned(LUMA_G, -LUMA_G, LUMA_G), turned(LUMA_B, 0.886F, LUMA_B)}));
}

ColorMatrixFilter& ColorMatrixFilter::tint(uint32_t color, float amount) {
    const float kept = 1 - amount;
    const engine::Vec4 to = Color::toTarnColor(color, 0);
    const float r = to.x * amount;
    const float g = to.y * amount;
    const float b = to.z * amount;
    // Each channel keeps a share of itself and gains the brightness times the colour. Half a tint
    // of pure red makes the red row 0.6495, 0.2935, 0.057 and leaves green at 0.5 of itself.
    return concat(mixing({kept + LUMA_R * r, LUMA_G * r, LUMA_B * r},  //
                         {LUMA_R * g, kept + LUMA_G * g, LUMA_B * g},  //
                         {LUMA_R * b, LUMA_G * b, kept + LUMA_B * b}));
}

Ref<engine::Material> ColorMatrixFilter::initMaterial() {
    return make<engine::Material>("Scenery/FragmentColorMatrix");
}

void ColorMatrixFilter::activate(int /*pass*/, const engine::Texture& /*target*/) {
    engine::Matrix4 factors{};
    std::array<float, 4> added{};
    for (size_t row = 0; row < 4; ++row) {
        std::copy_n(&_matrix[row * 5], 4, &factors[row * 4]);
        // Offsets are stored for channels up to 255 but added to channels up to 1, so 255 becomes
        // 1.
        added[row] = _matrix[row * 5 + 4] / 255;
    }
    material()->set("_fc0", factors);
    material()->set("_fc4", engine::Vec4{added[0], added[1], added[2], added[3]});
}

}  // namespace game::display
