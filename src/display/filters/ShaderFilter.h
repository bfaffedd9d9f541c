#pragma once

#include <string_view>

#include "platform/engine/Material.h"

namespace game::display {

/// Changes the materials that an object and its content are drawn with.
class ShaderFilter : public Object {
public:
    /// The name of the shader to draw with.
    virtual std::string_view shader() const = 0;

    /// Called once for each new material.
    virtual void applyMaterialProperties(engine::Material&) {}
};

}  // namespace game::display
