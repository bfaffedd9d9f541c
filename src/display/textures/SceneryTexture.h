// What pictures are drawn from: a whole picture held by the graphics, or a region of one.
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

/// Regions are in pixels from the top-left corner of the picture. Once disposed, a texture still answers everything as
/// before and draws black.
class SceneryTexture : public Object {
public:
    /// The whole picture; disposing it gives the picture back.
    static Ref<SubTexture> fromBitmapData(const Ref<NativeTextureWrapper>& picture);

    /// A picture from bytes: red, green, blue, alpha, the top row first. Throws std::invalid_argument when their number
    /// doesn't fit the size.
    static Ref<ConcreteTexture> fromBitmapDataBytes(std::span<const std::byte> bytes, int width, int height);

    /// A picture from an ATF file, and its alpha from a second one. Null when there is no picture in it. Throws
    /// std::invalid_argument for broken data and for kinds of data that the graphics don't take.
    static Ref<SubTexture> fromAtfData(std::span<const std::byte> data, std::span<const std::byte> alphaData = {});

    /// A region of a texture as that texture is seen, also where it is stored turned. The texture isn't owned.
    static Ref<SubTexture> fromTexture(const Ref<SceneryTexture>& texture, std::optional<Rectangle> region,
                                       std::optional<Rectangle> frame = {});

    /// The texture itself, for those who can't do without one. Throws std::invalid_argument for null, which is what an
    /// atlas answers to a name that it lacks.
    static Ref<SceneryTexture> required(Ref<SceneryTexture> texture);

    /// Disposes every texture there is. For the end of the display list.
    static void destroyAllTextures();

    SceneryTexture();
    ~SceneryTexture() override;

    /// Draws the picture without holes, whatever its alpha says.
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
    /// Where the region lies in the picture as it was before its clear edges were cut off: the untrimmed size, and the
    /// untrimmed origin seen from the region.
    virtual std::optional<Rectangle> frame() const { return {}; }

    virtual QuadCorners getUVs() const { return {{{0, 0}, {1, 0}, {0, 1}, {1, 1}}}; }
    QuadCorners originVerticles() const;

private:
    size_t _place;  // in the list of all textures
};

}  // namespace game::display
