/*
 * Checks the arithmetic of textures and regions and the ownership of the pictures beneath them,
 * without drawing. A NativeTextureWrapper holds an engine texture and counts its users, a
 * SceneryTexture made from it covers the whole picture, and a SubTexture cuts a region out of
 * another texture. The first tests follow sizes, regions and UV corners through nested and turned
 * regions; the later ones follow a picture's handle, which is 0 once the picture has been given
 * back.
 */
#include <gmock/gmock.h>

#include "display/textures/ConcreteTexture.h"
#include "display/textures/NativeTextureWrapper.h"
#include "display/textures/Scale9Textures.h"
#include "display/textures/TextureAtlas.h"

using namespace game;
using namespace game::display;

namespace {

Ref<engine::Texture> picture(int width, int height) {
    return engine::Texture::create(width, height, engine::TextureFormat::Rgba32);
}

Ref<SubTexture> page(int width, int height) {
    return SceneryTexture::fromBitmapData(NativeTextureWrapper::getTextureWrapper(picture(width, height)));
}

// Compared corner by corner with a tolerance, since the UVs are fractions in floating point. The
// order counts as well: a turned region has the same four corners in another order.
void expectCorners(const QuadCorners& actual, const QuadCorners& expected) {
    for (size_t i = 0; i < 4; ++i) {
        EXPECT_NEAR(actual[i].x, expected[i].x, 1e-6) << "corner " << i;
        EXPECT_NEAR(actual[i].y, expected[i].y, 1e-6) << "corner " << i;
    }
}

}  // namespace

TEST(Texture, coversItsPicture) {
    const auto texture = page(256, 128);
    EXPECT_EQ(texture->width(), 256);
    EXPECT_EQ(texture->height(), 128);
    EXPECT_EQ(texture->region(), (Rectangle{0, 0, 256, 128}));
    EXPECT_EQ(texture->frame(), std::nullopt);
    // The corners go along one edge and then along the opposite one, not round the outline.
    expectCorners(texture->getUVs(), {{{0, 0}, {1, 0}, {0, 1}, {1, 1}}});
    expectCorners(texture->originVerticles(), {{{0, 0}, {256, 0}, {0, 128}, {256, 128}}});
}

TEST(Texture, regionsAreSeenFromTheirParent) {
    const auto root = page(100, 100);
    const auto region = make<SubTexture>(root, Rectangle{10, 20, 30, 40});
    // v is counted from the bottom of the picture and the region's y from the top. Its lower edge
    // is at 1 - (20 + 40) / 100 = 0.4 and its upper one at 1 - 20 / 100 = 0.8.
    expectCorners(region->getUVs(), {{{0.1f, 0.4f}, {0.4f, 0.4f}, {0.1f, 0.8f}, {0.4f, 0.8f}}});
    EXPECT_EQ(make<SubTexture>(region)->region(), region->region());
    // Offsets add up, 10 + 1 and 20 + 2, so a region is always given in pixels of the whole
    // picture, however deep it is nested.
    EXPECT_EQ(make<SubTexture>(region, Rectangle{1, 2, 3, 4})->region(), (Rectangle{11, 22, 3, 4}));
    EXPECT_EQ(SceneryTexture::fromTexture(region, Rectangle{1, 2, 3, 4})->region(), (Rectangle{11, 22, 3, 4}));
    EXPECT_EQ(region->root(), root->root());
}

TEST(Texture, whatNeedsOneSaysThatItIsMissing) {
    EXPECT_THROW(make<SubTexture>(nullptr), std::invalid_argument);
    EXPECT_THROW(make<TextureAtlas>(nullptr), std::invalid_argument);
    EXPECT_THROW(make<Scale9Textures>(nullptr, Rectangle{1, 1, 1, 1}), std::invalid_argument);
}

TEST(Texture, regionsStoredTurned) {
    // The rectangle is the place in the picture, 30 by 40; width and height are those of the
    // texture once it is upright.
    const auto turned = make<SubTexture>(page(100, 100), Rectangle{10, 20, 30, 40}, false, std::nullopt, true);
    EXPECT_EQ(turned->width(), 40);
    EXPECT_EQ(turned->height(), 30);
    // The corners of the unturned region above, in the order 2, 0, 3, 1.
    expectCorners(turned->getUVs(), {{{0.1f, 0.8f}, {0.1f, 0.4f}, {0.4f, 0.8f}, {0.4f, 0.4f}}});

    // The texture is stored rotated, so its top-left corner is at the top right in the atlas.
    const auto part = SceneryTexture::fromTexture(turned, Rectangle{0, 0, 5, 10});
    // The part's sides are swapped in the picture, 10 by 5. Its left end is 10 + 30 - 10 = 30,
    // since the seen y runs from the right edge towards the left.
    EXPECT_EQ(part->region(), (Rectangle{30, 20, 10, 5}));
    EXPECT_EQ(part->width(), 5);
    EXPECT_EQ(part->height(), 10);
    // Without a rectangle the whole region is passed on, its turn included.
    expectCorners(SceneryTexture::fromTexture(turned, std::nullopt)->getUVs(), turned->getUVs());
}

TEST(Texture, usersOfOnePictureShareItUntilTheLastGivesItBack) {
    const auto main = picture(4, 4);
    const auto alpha = picture(4, 4);
    const auto wrapper = NativeTextureWrapper::getTextureWrapper(main, alpha);
    // Wrappers are found by the main picture. The second call gets the first wrapper and its alpha
    // picture, and the new alpha picture is ignored.
    EXPECT_EQ(NativeTextureWrapper::getTextureWrapper(main, picture(4, 4)), wrapper);
    EXPECT_EQ(wrapper->alphaTex(), alpha);
    EXPECT_EQ(wrapper->useCount(), 2);

    // The texture takes over one of the two uses and adds none: its dispose and the wrapper's
    // together bring the count to zero.
    const auto first = SceneryTexture::fromBitmapData(wrapper);
    first->dispose();
    first->dispose();
    EXPECT_NE(main->handle(), 0u) << "a second dispose gives nothing back that others use";
    wrapper->dispose();
    EXPECT_EQ(main->handle(), 0u);
    EXPECT_EQ(alpha->handle(), 0u);
    // Once given back, a wrapper is no longer found for its picture, and a new one is made. The
    // old one is still held here, so the two can't share an address.
    EXPECT_NE(NativeTextureWrapper::getTextureWrapper(main), wrapper);
}

TEST(Texture, staysUsableOnceDisposed) {
    const auto texture = SceneryTexture::fromBitmapDataBytes(std::vector<std::byte>(16), 2, 2);
    const auto region = make<SubTexture>(texture, Rectangle{0, 0, 1, 1});
    texture->dispose();
    // Uploading after dispose is ignored: it neither throws nor brings the picture back.
    texture->uploadBitmapDataBytes(std::vector<std::byte>(16));
    // The region shares its parent's picture, so it loses it too, but it still has a texture
    // object to ask.
    EXPECT_EQ(region->texture()->handle(), 0u);
    EXPECT_EQ(region->getSharedMaterial("add", 0, nullptr)->mainTexture(), texture->texture());
    EXPECT_EQ(make<SubTexture>(texture)->width(), 2);
}

TEST(Texture, endsWithItsLastHolder) {
    auto texture = page(4, 4);
    // A weak reference, so that this test doesn't keep the picture alive itself.
    const Weak<engine::Texture> main = texture->texture();
    texture.reset();
    // Being findable by its picture must not keep a texture alive, or this would still hold.
    EXPECT_TRUE(main.expired());

    const auto held = page(4, 4);
    const auto other = page(4, 4);
    // Clears the pictures even of textures that are still held; their objects remain valid.
    SceneryTexture::destroyAllTextures();
    EXPECT_EQ(held->texture()->handle(), 0u);
    EXPECT_EQ(other->texture()->handle(), 0u);

    // New textures can be made after everything was destroyed, and the wrappers' own function
    // reaches them as well.
    const auto restarted = page(4, 4);
    NativeTextureWrapper::destroyAllTextures();
    EXPECT_EQ(restarted->texture()->handle(), 0u);
}

TEST(Texture, materialsCarryWhatThePictureNeeds) {
    const auto alpha = picture(4, 4);
    const auto split = SceneryTexture::fromBitmapData(NativeTextureWrapper::getTextureWrapper(picture(4, 4), alpha));
    const auto material = split->getSharedMaterial("add", 7, nullptr);
    // The transparency of a split picture lies in a second texture, which the material has to
    // carry along with the keyword that switches its use on.
    EXPECT_EQ(*material->properties().find("_AlphaTex"), engine::MaterialProperties::Value(alpha));
    EXPECT_TRUE(material->keywords().contains("SPLIT_ALPHA"));
    EXPECT_EQ(material->mainTextureScale(), (engine::Vec2{1, 1}));

    const auto fromTop = SceneryTexture::fromBitmapDataBytes(std::vector<std::byte>(16), 2, 2);
    // Bytes with the top row first are stored upside down for the engine, and the negative scale
    // turns them back.
    EXPECT_EQ(fromTop->getSharedMaterial("normal", 0, nullptr)->mainTextureScale(), (engine::Vec2{1, -1}));
}
