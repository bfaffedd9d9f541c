/*
 * Describes a region of another texture by its rectangle in the root's pixels, worked out once in
 * the constructor together with the UVs. Nested regions therefore need no walk up the parents to
 * be measured, while material, picture and root are still asked of the parent.
 */
#include "display/textures/SubTexture.h"

namespace game::display {

namespace {

float densityOf(const SceneryTexture& texture) {
    const auto* region = dynamic_cast<const SubTexture*>(&texture);
    return region ? region->density() : 1;
}

Rectangle regionInRoot(const SceneryTexture& parent, const std::optional<Rectangle>& region) {
    // The parent's region is already in root pixels; only the inner one is scaled. At density 2, a
    // region at 10, 5 in a parent at 100, 50 starts at 120, 60.
    const Rectangle outer = parent.region().value_or(Rectangle{0, 0, parent.width(), parent.height()});
    if (!region) {
        return outer;
    }
    const float density = densityOf(parent);
    return {outer.x + region->x * density, outer.y + region->y * density, region->width * density,
            region->height * density};
}

QuadCorners uvsOf(const Rectangle& region, const engine::Texture& picture, bool rotated) {
    const float pictureWidth = static_cast<float>(picture.width());
    const float pictureHeight = static_cast<float>(picture.height());
    const float left = region.x / pictureWidth;
    const float right = left + region.width / pictureWidth;
    // Regions count down from the top but V counts up from the bottom. In a picture 128 high, a
    // region at y 32 with height 32 spans V from 0.5 to 0.75.
    const float bottom = 1 - region.y / pictureHeight - region.height / pictureHeight;
    const float top = bottom + region.height / pictureHeight;
    if (rotated) {
        // The upright picture's lower left corner is stored at the upper left, so the corners are
        // reordered to turn it back.
        return {{{left, top}, {left, bottom}, {right, top}, {right, bottom}}};
    }
    return {{{left, bottom}, {right, bottom}, {left, top}, {right, top}}};
}

}  // namespace

SubTexture::SubTexture(Ref<SceneryTexture> parentTexture, std::optional<Rectangle> region, bool ownsParent,
                       std::optional<Rectangle> frame, bool rotated, float density)
    : _parent(required(std::move(parentTexture))),
      _region(regionInRoot(*_parent, region)),
      _frame(frame),
      _uvs(uvsOf(_region, *_parent->texture(), rotated)),
      _density(density * densityOf(*_parent)),
      _ownsParent(ownsParent),
      _rotated(rotated) {}

void SubTexture::dispose() {
    if (_ownsParent) {
        _parent->dispose();
    }
}

Ref<engine::Material> SubTexture::getSharedMaterial(std::string_view blendMode, int maskId,
                                                    const Ref<ShaderFilter>& shaderFilter) {
    return _parent->getSharedMaterial(blendMode, maskId, shaderFilter);
}

}  // namespace game::display
