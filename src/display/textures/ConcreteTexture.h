#pragma once

#include "display/textures/SceneryTexture.h"

namespace game::display {

class MaterialManager;

/// A whole picture, and the materials that everything cut from it shares.
class ConcreteTexture : public SceneryTexture {
public:
    /// Takes over one use of the picture.
    explicit ConcreteTexture(Ref<NativeTextureWrapper> texture);
    ~ConcreteTexture() override;

    void dispose() override;

    /// Replaces all pixels, in the layout in which fromBitmapDataBytes() takes them.
    void uploadBitmapDataBytes(std::span<const std::byte> bytes);

    void backgroundMode() override;
    Ref<engine::Material> getSharedMaterial(std::string_view blendMode, int maskId,
                                            const Ref<ShaderFilter>& shaderFilter) override;
    Ref<ConcreteTexture> root() override { return refTo(this); }
    const Ref<engine::Texture>& texture() const override { return _picture; }
    float width() const override { return static_cast<float>(_picture->width()); }
    float height() const override { return static_cast<float>(_picture->height()); }

private:
    Ref<NativeTextureWrapper> _texture;  // null once disposed
    Ref<engine::Texture> _picture;
    Ref<MaterialManager> _materialManager;
};

}  // namespace game::display
