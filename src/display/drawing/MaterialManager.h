#pragma once

#include <map>

#include "display/filters/ShaderFilter.h"
#include "platform/engine/Material.h"

namespace game::display {

/// The materials of one shader: one for each combination of blend mode, mask and filter, shared by all objects that use
/// that combination.
class MaterialManager : public Object {
public:
    explicit MaterialManager(std::string_view shaderName);
    explicit MaterialManager(Ref<engine::Material> baseMaterial) : _baseMaterial(std::move(baseMaterial)) {}

    /// Releases the materials. Objects that still use one keep it alive.
    void dispose() override;

    /// The base material, from which the others are copied on demand: set shared properties on it first.
    const Ref<engine::Material>& getSharedMaterial() const { return _baseMaterial; }

    /// Mask 0 is none. Throws std::invalid_argument for an unknown blend mode.
    Ref<engine::Material> getSharedMaterial(std::string_view blendMode, int maskId,
                                            const Ref<ShaderFilter>& filter = nullptr);

    const std::string& shader() const { return _baseMaterial->shader(); }
    /// Sets the shader of the base material and of future copies.
    void setShader(std::string_view name) { _baseMaterial->setShader(name); }

private:
    using Materials = std::map<std::pair<std::string_view, int>, Ref<engine::Material>>;

    Materials& materialsOf(const Ref<ShaderFilter>& filter);
    Ref<engine::Material> createMaterial(std::string_view blendMode, int maskId);

    Ref<engine::Material> _baseMaterial;
    Ref<engine::Material> _baseMaskMaterial;  // null until the first mask
    Materials _materials;
    std::map<Weak<ShaderFilter>, Materials, std::owner_less<>> _filterMaterials;
};

}  // namespace game::display
