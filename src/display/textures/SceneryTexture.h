// A texture of the display list: a whole GPU texture, or a region of one.
#pragma once

#include <cstddef>
#include <optional>
#include <span>
#include <string_view>

#include "display/drawing/QuadCorners.h"
#include "platform/base/Object.h"
#include "platform/engine/Material.h"
#include "platform/engine/Texture.h"
#include "platform/geom/Rectangle.h"

namespace game::display {

class ConcreteTexture;
class NativeTextureWrapper;
class ShaderFilter;
class SubTexture;

/// Regions are in pixels from the top-left corner of the picture. Once disposed, a texture keeps its properties but
/// draws black.
class SceneryTexture : public Object {
public:
    /// A texture of the whole picture; disposing it releases the picture.
    static Ref<SubTexture> fromBitmapData(const Ref<NativeTextureWrapper>& picture);

    /// A picture from bytes: red, green, blue, alpha, the top row first. Throws std::invalid_argument when their number
    /// doesn't fit the size.
    static Ref<ConcreteTexture> fromBitmapDataBytes(std::span<const std::byte> bytes, int width, int height);

    /// A picture from an ATF file, and its alpha from a second one. Null when there is no picture in it. Throws
    /// std::invalid_argument for broken data and for kinds of data that the graphics don't take.
    static Ref<SubTexture> fromAtfData(std::span<const std::byte> data, std::span<const std::byte> alphaData = {});

    /// A region of a texture in its upright orientation, even if it is stored rotated. The texture isn't owned.
    static Ref<SubTexture> fromTexture(const Ref<SceneryTexture>& texture, std::optional<Rectangle> region,
                                       std::optional<Rectangle> frame = {});

    /// Returns the texture, for callers that need one. Throws std::invalid_argument for null, which is what an atlas
    /// returns for an unknown name.
    static Ref<SceneryTexture> required(Ref<SceneryTexture> texture);

    /// Disposes all textures; called when the display list is torn down.
    static void destroyAllTextures();

    SceneryTexture();
    ~SceneryTexture() override;

    /// Draws the picture opaque, ignoring its alpha.
    virtual void backgroundMode() = 0;

    virtual Ref<engine::Material> getSharedMaterial(std::string_view blendMode, int maskId,
                                                    const Ref<ShaderFilter>& shaderFilter) = 0;

    /// The picture that this one is a region of, or itself.
    virtual Ref<ConcreteTexture> root() = 0;
    virtual const Ref<engine::Texture>& texture() const = 0;

    virtual float width() const = 0;
    virtual float height() const = 0;
    float scale() const { return 1; }

    /// The region in pixels of the root's picture, as it is stored there. None for a whole picture.
    virtual std::optional<Rectangle> region() const { return {}; }
    /// The untrimmed picture: its size, and its origin relative to the region.
    virtual std::optional<Rectangle> frame() const { return {}; }

    virtual QuadCorners getUVs() const { return {{{0, 0}, {1, 0}, {0, 1}, {1, 1}}}; }
    QuadCorners originVerticles() const;

private:
    size_t _place;  // index in the list of all textures
};

}  // namespace game::display
