#pragma once

#include "display/filters/FragmentFilter.h"

namespace game::display {

/// Transforms its target's colours with a matrix. Adjustments add up: filter->adjustSaturation(-1).tint(0xFF0000, 0.5F)
class ColorMatrixFilter : public FragmentFilter {
public:
    /// One row for each output channel (red, green, blue, alpha): the weights of the four input channels, and an offset
    /// from 0 to 255.
    using ColorMatrix = std::array<float, 20>;

    static constexpr ColorMatrix IDENTITY{1, 0, 0, 0, 0,  //
                                          0, 1, 0, 0, 0,  //
                                          0, 0, 1, 0, 0,  //
                                          0, 0, 0, 1, 0};

    explicit ColorMatrixFilter(const ColorMatrix& matrix = IDENTITY) : FragmentFilter(1, 1), _matrix(matrix) {}

    const ColorMatrix& matrix() const { return _matrix; }
    void setMatrix(const ColorMatrix& matrix);
    ColorMatrixFilter& reset();
    /// Adds a step after what the filter already does.
    ColorMatrixFilter& concat(const ColorMatrix& next);

    ColorMatrixFilter& invert();
    // 0 changes nothing; -1 leaves no colour, no contrast, no light.
    ColorMatrixFilter& adjustSaturation(float saturation);
    ColorMatrixFilter& adjustContrast(float contrast);
    ColorMatrixFilter& adjustBrightness(float brightness);
    /// Rotates the hue: 1 is half a turn of the colour wheel.
    ColorMatrixFilter& adjustHue(float hue);
    /// From 0, no change, to 1, where only shades of the colour (0xRRGGBB) are left.
    ColorMatrixFilter& tint(uint32_t color, float amount = 1);

protected:
    Ref<engine::Material> initMaterial() override;
    void activate(int pass, const engine::Texture& target) override;

private:
    ColorMatrix _matrix;
};

}  // namespace game::display
