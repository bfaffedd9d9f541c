#pragma once

#include "display/textures/SceneryTexture.h"

namespace game::display {

/// A region of another texture. It keeps the other one in memory; only the owner of the picture disposes it.
class SubTexture : public SceneryTexture {
public:
    /// The region is seen from the parent; without one it is all of the parent. `rotated` says that the region is
    /// stored turned by 90 degrees clockwise: its width is then the height of what is shown. `density` is the
    /// number of the parent's pixels for one unit of width() and height(); regions of this texture are in such units.
    explicit SubTexture(Ref<SceneryTexture> parentTexture, std::optional<Rectangle> region = {},
                        bool ownsParent = false, std::optional<Rectangle> frame = {}, bool rotated = false,
                        float density = 1);

    void dispose() override;

    const Ref<SceneryTexture>& parent() const { return _parent; }
    bool ownsParent() const { return _ownsParent; }
    bool rotated() const { return _rotated; }
    /// Pixels of the root's picture for one unit.
    float density() const { return _density; }

    void backgroundMode() override { _parent->backgroundMode(); }
    Ref<engine::Material> getSharedMaterial(std::string_view blendMode, int maskId,
                                            const Ref<ShaderFilter>& shaderFilter) override;
    Ref<ConcreteTexture> root() override { return _parent->root(); }
    const Ref<engine::Texture>& texture() const override { return _parent->texture(); }
    float width() const override { return (_rotated ? _region.height : _region.width) / _density; }
    float height() const override { return (_rotated ? _region.width : _region.height) / _density; }
    std::optional<Rectangle> region() const override { return _region; }
    std::optional<Rectangle> frame() const override { return _frame; }
    QuadCorners getUVs() const override { return _uvs; }

private:
    Ref<SceneryTexture> _parent;
    Rectangle _region;
    std::optional<Rectangle> _frame;
    QuadCorners _uvs;
    float _density;
    bool _ownsParent;
    bool _rotated;
};

}  // namespace game::display
