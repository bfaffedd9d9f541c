#pragma once

#include "display/filters/FragmentFilter.h"
#include "platform/engine/Transform.h"

namespace game::display {

/// Blurs its target, or makes a glow or a shadow of its shape.
class BlurFilter : public FragmentFilter {
public:
    /// The blur strength in each direction; each whole step adds a pass. A low resolution blurs further at less cost.
    BlurFilter(float blurX, float blurY, float resolution);

    /// A glow in one colour (0xRRGGBB) around the target. An alpha above 1 makes it denser.
    static Ref<BlurFilter> createGlow(uint32_t color, float alpha, float blur, float resolution);
    /// The angle is in radians, clockwise from the right.
    static Ref<BlurFilter> createDropShadow(float distance, float angle, uint32_t color, float alpha, float blur,
                                            float resolution);

    float blurX() const { return _blurX; }
    void setBlurX(float blur);
    float blurY() const { return _blurY; }
    void setBlurY(float blur);

    /// Shows only the target's shape, in this colour.
    void setUniformColor(bool enable, uint32_t color = 0, float alpha = 1);
    float alpha() const { return _color.w; }
    void setAlpha(float alpha);

protected:
    Ref<engine::Material> initMaterial() override;
    void activate(int pass, const engine::Texture& target) override;

private:
    void updateMarginsAndPasses();

    float _blurX;
    float _blurY;
    engine::Vec4 _color;
    bool _uniformColor = false;
};

}  // namespace game::display
