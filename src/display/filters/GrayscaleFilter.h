#pragma once

#include "display/filters/ShaderFilter.h"

namespace game::display {

/// Leaves nothing of the colours but their brightness.
class GrayscaleFilter : public ShaderFilter {
public:
    std::string_view shader() const override { return "Scenery/Sprite"; }
    void applyMaterialProperties(engine::Material& material) override;
};

}  // namespace game::display
