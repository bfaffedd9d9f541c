#pragma once

#include "display/filters/ShaderFilter.h"

namespace game::display {

/// Draws its target in shades of grey.
class GrayscaleFilter : public ShaderFilter {
public:
    std::string_view shader() const override { return "Scenery/Sprite"; }
    void applyMaterialProperties(engine::Material& material) override;
};

}  // namespace game::display
