/*
 * Creates textures from pictures, raw bytes, ATF data or regions of other textures, and keeps a
 * list of all living ones. Each texture enters the list in its constructor and leaves it in its
 * destructor, so destroyAllTextures() can reach them without owning them.
 */
#include "display/textures/SceneryTexture.h"

#include <stdexcept>

#include "display/textures/AtfReader.h"
#include "display/textures/ConcreteTexture.h"
#include "display/textures/NativeTextureWrapper.h"
#include "display/textures/SubTexture.h"

namespace game::display {

namespace {

// All living textures, so that the end of the display list can dispose of them. The list itself is never freed, because
// some textures live until the program exits.
auto& allTextures() {
    static auto& textures = *new std::vector<SceneryTexture*>;
    return textures;
}

Ref<engine::Texture> atfBytesToTarnTexture(std::span<const std::byte> data) {
    if (data.empty()) {
        return nullptr;
    }
    const AtfReader atf(data);
    const auto texture = atf.getTextureData();
    return texture ? engine::Texture::create(atf.width(), atf.height(), texture->format, texture->data) : nullptr;
}

}  // namespace

Ref<SubTexture> SceneryTexture::fromBitmapData(const Ref<NativeTextureWrapper>& picture) {
    // The subtexture is made the owner of its parent, so disposing it disposes the picture too.
    return make<SubTexture>(make<ConcreteTexture>(picture), std::nullopt, true);
}

Ref<ConcreteTexture> SceneryTexture::fromBitmapDataBytes(std::span<const std::byte> bytes, int width, int height) {
    const auto picture = NativeTextureWrapper::getTextureWrapper(
        engine::Texture::create(width, height, engine::TextureFormat::Rgba32, bytes));
    picture->flipY = true;
    return make<ConcreteTexture>(picture);
}

Ref<SubTexture> SceneryTexture::fromAtfData(std::span<const std::byte> data, std::span<const std::byte> alphaData) {
    const Ref<engine::Texture> texture = atfBytesToTarnTexture(data);
    if (!texture) {
        return nullptr;
    }
    // Without alpha data the second texture is null.
    const auto picture = NativeTextureWrapper::getTextureWrapper(texture, atfBytesToTarnTexture(alphaData));
    picture->flipY = true;
    return fromBitmapData(picture);
}

Ref<SubTexture> SceneryTexture::fromTexture(const Ref<SceneryTexture>& texture, std::optional<Rectangle> region,
                                            std::optional<Rectangle> frame) {
    const auto* parent = dynamic_cast<const SubTexture*>(texture.get());
    const bool rotated = parent && parent->rotated();
    if (rotated && region) {
        // Turns an upright region into the stored, rotated layout, where width and height are
        // swapped. In a parent shown as 100 by 60, the region at 10, 5 with size 30 by 20 becomes
        // 35, 10 with size 20 by 30.
        region = Rectangle{parent->height() - region->height - region->y, region->x, region->height, region->width};
    }
    return make<SubTexture>(texture, region, false, frame, rotated);
}

Ref<SceneryTexture> SceneryTexture::required(Ref<SceneryTexture> texture) {
    if (!texture) {
        throw std::invalid_argument("texture must not be null");
    }
    return texture;
}

void SceneryTexture::destroyAllTextures() {
    // A texture owned by a subtexture is disposed through its owner and again through its own
    // entry, so dispose() has to bear repeated calls.
    for (size_t i = 0; i < allTextures().size(); ++i) {
        allTextures()[i]->dispose();
    }
}

SceneryTexture::SceneryTexture() : _place(allTextures().size()) {
    allTextures().push_back(this);
}

SceneryTexture::~SceneryTexture() {
    // Removes the entry in constant time: the last texture moves to this place and remembers its
    // new index. If this texture is the last, it is just popped.
    SceneryTexture* last = allTextures().back();
    allTextures()[_place] = last;
    last->_place = _place;
    allTextures().pop_back();
}

QuadCorners SceneryTexture::originVerticles() const {
    return {{{0, 0}, {width(), 0}, {0, height()}, {width(), height()}}};
}

}  // namespace game::display
