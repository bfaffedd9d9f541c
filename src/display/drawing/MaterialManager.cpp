#include "display/drawing/MaterialManager.h"

#include "display/drawing/BlendMode.h"

namespace game::display {

MaterialManager::MaterialManager(std::string_view shaderName) : _baseMaterial(make<engine::Material>(shaderName)) {}

void MaterialManager::dispose() {
    _baseMaskMaterial.reset();
    _materials.clear();
    _filterMaterials.clear();
}

Ref<engine::Material> MaterialManager::getSharedMaterial(std::string_view blendMode, int maskId,
                                                         const Ref<ShaderFilter>& filter) {
    if (!filter && maskId < 1 && blendMode == BlendMode::NORMAL) {
        return _baseMaterial;
    }
    Materials& materials = filter ? materialsOf(filter) : _materials;
    if (const auto known = materials.find({blendMode, maskId}); known != materials.end()) {
        return known->second;
    }
    const Ref<engine::Material> material = createMaterial(blendMode, maskId);
    if (filter) {
        filter->applyMaterialProperties(*material);
    }
    materials.emplace(std::pair(BlendMode::named(blendMode), maskId), material);
    return material;
}

MaterialManager::Materials& MaterialManager::materialsOf(const Ref<ShaderFilter>& filter) {
    const auto known = _filterMaterials.find(filter);
    if (known != _filterMaterials.end()) {
        return known->second;
    }
    std::erase_if(_filterMaterials, [](const auto& entry) { return entry.first.expired(); });
    return _filterMaterials[filter];
}

Ref<engine::Material> MaterialManager::createMaterial(std::string_view blendMode, int maskId) {
    const BlendMode::Factors factors = BlendMode::getBlendFactors(blendMode);
    if (maskId > 0 && !_baseMaskMaterial) {
        _baseMaskMaterial = _baseMaterial->copy();
        _baseMaskMaterial->set("_StencilComp", 3);
    }
    const Ref<engine::Material> material = (maskId > 0 ? _baseMaskMaterial : _baseMaterial)->copy();
    material->set("SrcMode", factors.source);
    material->set("DstMode", factors.destination);
    if (maskId > 0) {
        material->set("_MaskId", maskId);
    }
    return material;
}

}  // namespace game::display
