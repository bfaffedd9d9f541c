#include "display/filters/BlurFilter.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "display/drawing/Color.h"

namespace game::display {

namespace {

constexpr float MAX_SIGMA = 2;

/// Linear filtering makes one sample of two pixels, so five samples do for nine pixels: the one in the middle and two
/// on either side.
struct Kernel {
    explicit Kernel(float strength) {
        const float sigma = strength * MAX_SIGMA;
        const auto weight = [sigma](float pixels) { return std::exp(-pixels * pixels / (2 * sigma * sigma)); };
        const float near = weight(1) + weight(2);
        const float far = weight(3) + weight(4);
        const float sum = 1 + 2 * near + 2 * far;
        weights = {1 / sum, near / sum, far / sum, 0};
        // A very weak blur can leave the outer samples a weight of 0, which must not be divided by.
        nearOffset = near > 0 ? (weight(1) + 2 * weight(2)) / near : 0;
        farOffset = far > 0 ? (3 * weight(3) + 4 * weight(4)) / far : 0;
    }

    engine::Vec4 weights;
    float nearOffset;  // distances of the samples from the middle, in pixels
    float farOffset;
};

}  // namespace

BlurFilter::BlurFilter(float blurX, float blurY, float resolution)
    : FragmentFilter(1, resolution), _blurX(blurX), _blurY(blurY) {
    updateMarginsAndPasses();
}

Ref<BlurFilter> BlurFilter::createGlow(uint32_t color, float alpha, float blur, float resolution) {
    const Ref<BlurFilter> glow = make<BlurFilter>(blur, blur, resolution);
    glow->setMode(FragmentFilterMode::BELOW);
    glow->setUniformColor(true, color, alpha);
    return glow;
}

Ref<BlurFilter> BlurFilter::createDropShadow(float distance, float angle, uint32_t color, float alpha, float blur,
                                             float resolution) {
    const Ref<BlurFilter> shadow = createGlow(color, alpha, blur, resolution);
    shadow->setOffsetX(std::cos(angle) * distance);
    shadow->setOffsetY(std::sin(angle) * distance);
    return shadow;
}

void BlurFilter::setBlurX(float blur) {
    _blurX = blur;
    updateMarginsAndPasses();
}

void BlurFilter::setBlurY(float blur) {
    _blurY = blur;
    updateMarginsAndPasses();
}

void BlurFilter::updateMarginsAndPasses() {
    _blurX = std::max(_blurX, 0.0F);
    _blurY = std::max(_blurY, 0.0F);
    if (_blurX == 0 && _blurY == 0) {
        _blurX = 0.001F;  // so that there is always at least one pass
    }
    setNumPasses(static_cast<int>(std::ceil(_blurX) + std::ceil(_blurY)));
    setMarginX((std::ceil(_blurX) + 3) / resolution());
    setMarginY((std::ceil(_blurY) + 3) / resolution());
    invalidate();
}

void BlurFilter::setUniformColor(bool enable, uint32_t color, float alpha) {
    _uniformColor = enable;
    _color = Color::toTarnColor(color, alpha);
    material()->setKeyword("TINT", enable);
    invalidate();
}

void BlurFilter::setAlpha(float alpha) {
    _color.w = alpha;
    invalidate();
}

Ref<engine::Material> BlurFilter::initMaterial() {
    return make<engine::Material>("Scenery/FragmentBlur");
}

/// First across, then up and down.
void BlurFilter::activate(int pass, const engine::Texture& target) {
    const float done = static_cast<float>(pass);
    const bool isAcross = done < _blurX;
    const Kernel kernel(std::min(1.0F, isAcross ? _blurX - done : _blurY - (done - std::ceil(_blurX))));
    const float pixel = 1 / static_cast<float>(isAcross ? target.width() : target.height());
    const float near = kernel.nearOffset * pixel;
    const float far = kernel.farOffset * pixel;
    material()->set("_vc4", isAcross ? engine::Vec4{near, 0, far, 0} : engine::Vec4{0, near, 0, far});
    material()->set("_fc0", kernel.weights);
    if (_uniformColor) {
        const bool isLast = pass == numPasses() - 1;
        material()->set("_Color", isLast ? _color : engine::Vec4{1, 1, 1, 1});
    }
}

}  // namespace game::display
