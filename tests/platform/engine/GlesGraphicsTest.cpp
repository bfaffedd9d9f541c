/*
 * Draws small scenes with real shaders and compares the colours of single pixels. A test sets up
 * cards and materials, and colorAt renders the camera's view, reads the pixels back and returns
 * one as text. One offscreen player serves the whole suite, while camera and cards are new in each
 * test. The tests cover texture formats, blending, masks, render textures, fonts and missing
 * shaders. The expected colours follow from the few pixels that each texture has.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "platform/engine/GlesGraphics.h"
#include "platform/engine/screenCapture.h"
#include "tests/platform/engine/Card.h"
#include "tests/support/LogLines.h"
#include "tests/support/Player.h"

namespace game::engine {
namespace {

using test::Card;
using testing::ElementsAre;
using testing::HasSubstr;

constexpr int SIDE = 16;

std::vector<std::byte> bytes(std::initializer_list<int> values) {
    std::vector<std::byte> result;
    for (const int value : values) {
        result.push_back(static_cast<std::byte>(value));
    }
    return result;
}

/// A screen of 16 by 16 pixels on which the world's coordinates are those of the pixels, from the bottom left.
class GlesGraphicsTest : public testing::Test {
protected:
    // Created once for all tests of the suite, and ended explicitly so that it doesn't live on
    // until static objects are destroyed.
    static void SetUpTestSuite() {
        player = std::make_unique<test::Player>(Engine::Settings{.width = SIDE, .height = SIDE, .offscreen = true});
    }
    static void TearDownTestSuite() { player.reset(); }

    /// The colour of a pixel as "rrggbb". Without a target, it is one of the screen.
    std::string colorAt(int x, int y, const RenderTexture* target = nullptr) {
        // The screen is rendered anew for each look, so changes to cards and materials show at
        // once. A target is read as it is and must have been drawn before.
        if (!target) {
            camera.render();
        }
        const Picture picture = Graphics::current().read(target);
        // Four bytes a pixel, in rows from the bottom up.
        const auto pixel = std::span(picture.pixels).subspan((static_cast<size_t>(y) * picture.width + x) * 4, 4);
        const auto part = [&](size_t i) { return std::to_integer<int>(pixel[i]); };
        // Alpha is added only where it isn't 255, so a plain "rrggbb" also says that the pixel is
        // opaque.
        return fmt::format("{:02x}{:02x}{:02x}", part(0), part(1), part(2)) +
               (part(3) == 255 ? "" : fmt::format(" {:02x}", part(3)));
    }

    static Ref<Material> sprite(const Ref<Texture>& texture) {
        Ref<Material> material = make<Material>("Scenery/Sprite");
        material->setMainTexture(texture);
        return material;
    }

    static inline std::unique_ptr<test::Player> player;
    Camera camera{.position = {SIDE / 2, SIDE / 2}, .halfHeight = SIDE / 2};
    Bounds everywhere{{0, 0}, {SIDE, SIDE}};
};

TEST_F(GlesGraphicsTest, firstRowOfPixelsIsTheBottomOneUnlessMirrored) {
    // One column of two pixels, red and then blue. The first row in memory appears at the bottom,
    // and a vertical scale of -1 swaps the two.
    const Ref<Material> material =
        sprite(Texture::create(1, 2, TextureFormat::Rgba32, bytes({255, 0, 0, 255, 0, 0, 255, 255})));
    Card card(material, everywhere);
    EXPECT_EQ(colorAt(0, 0), "ff0000");
    EXPECT_EQ(colorAt(0, SIDE - 1), "0000ff");
    material->setMainTextureScale({1, -1});
    EXPECT_EQ(colorAt(0, 0), "0000ff");
    EXPECT_EQ(colorAt(0, SIDE - 1), "ff0000");
}

TEST_F(GlesGraphicsTest, pictureColorAndTintMultiply) {
    Card card(sprite(Texture::create(1, 1, TextureFormat::Rgba32, bytes({255, 255, 128, 255}))), everywhere);
    card.renderer.mesh().setColor(VertexColor::fromBytes(255, 128, 255, 255));
    // The picture halves blue and the vertex color halves green, which gives ff8080. A tint with
    // half the alpha over black then halves all three parts.
    EXPECT_EQ(colorAt(0, 0), "ff8080");
    card.renderer.setTint({1, 1, 1, 0.5f});
    EXPECT_EQ(colorAt(0, 0), "804040");
}

TEST_F(GlesGraphicsTest, edgesOfPicturesHaveNoDarkSeam) {
    camera.clearColor = {1, 1, 1, 1};
    // A red pixel beside a clear black one. Halfway between them, mixing colour and alpha
    // separately would darken the red: over white, 0.5 * 0.5 + 0.5 gives only 0.75. Red stays at
    // ff only if the clear pixel's black has no weight.
    Card card(sprite(Texture::create(2, 1, TextureFormat::Rgba32, bytes({255, 0, 0, 255, 0, 0, 0, 0}))), everywhere);
    const std::string middle = colorAt(SIDE / 2, 0);
    EXPECT_EQ(middle.substr(0, 2), "ff") << middle;
}

TEST_F(GlesGraphicsTest, takesEveryFormat) {
    struct Case {
        TextureFormat format;
        int side;
        std::vector<std::byte> pixels;
        std::string color;
    };
    // Half-transparent pixels appear at half strength over the black background. In the first case
    // alpha is the leading byte, so the orange ff8000 turns into 804000. A format with alpha alone
    // counts as white.
    const Case cases[] = {
        {TextureFormat::Argb32, 1, bytes({128, 255, 128, 0}), "804000"},
        {TextureFormat::Rgb24, 1, bytes({255, 128, 0}), "ff8000"},
        {TextureFormat::Alpha8, 1, bytes({128}), "808080"},
        {TextureFormat::Dxt1, 4, bytes({0, 0xF8, 0, 0, 0, 0, 0, 0}), "ff0000"},
        {TextureFormat::Dxt5, 4, bytes({128, 0, 0, 0, 0, 0, 0, 0, 0, 0xF8, 0, 0, 0, 0, 0, 0}), "800000"},
        {TextureFormat::Etc1Rgb4, 4, bytes({0xF0, 0, 0, 0, 0, 0, 0, 0}), "ff0202"},
    };
    for (const Case& each : cases) {
        Card card(sprite(Texture::create(each.side, each.side, each.format, each.pixels)), everywhere);
        EXPECT_EQ(colorAt(0, 0), each.color) << static_cast<int>(each.format);
    }
    EXPECT_FALSE(Texture::isSupported(TextureFormat::Pvrtc4Rgb));
}

TEST_F(GlesGraphicsTest, withoutAPictureItIsWhiteAndWithADisposedOneBlack) {
    const Ref<Material> material = make<Material>("Scenery/Sprite");
    Card card(material, everywhere);
    EXPECT_EQ(colorAt(0, 0), "ffffff");
    material->setMainTexture(Texture::create(1, 1, TextureFormat::Rgb24, bytes({255, 0, 0})));
    // The material still refers to the texture after this, so drawing meets a texture without
    // pixels, which isn't the same as having none.
    material->mainTexture()->dispose();
    EXPECT_EQ(colorAt(0, 0), "000000");
}

TEST_F(GlesGraphicsTest, maskedContentShowsOnlyWhereItsMaskIs) {
    const Ref<Material> mask = make<Material>("Scenery/Mask");
    // The left pixel is opaque and the right one clear, so the mask covers the left half only.
    mask->setMainTexture(Texture::create(2, 1, TextureFormat::Rgba32, bytes({9, 9, 9, 255, 0, 0, 0, 0})));
    mask->set("_MaskId", 7);
    const Ref<Material> content = make<Material>("Scenery/Sprite");
    content->set("_StencilComp", 3);
    content->set("_MaskId", 7);
    // The mask needs the lower order, because content can only be compared with a mask that has
    // already been drawn.
    Card maskCard(mask, everywhere, -1);
    Card contentCard(content, everywhere);
    EXPECT_EQ(colorAt(0, 0), "ffffff");
    EXPECT_EQ(colorAt(SIDE - 1, 0), "000000");
    content->set("_MaskId", 8);
    // Content with another id doesn't fit the mask and vanishes. The black also shows that the
    // mask leaves none of its own colour behind.
    EXPECT_EQ(colorAt(0, 0), "000000");
}

TEST_F(GlesGraphicsTest, blendsByTheGivenFactors) {
    const Ref<Material> below = sprite(Texture::create(1, 1, TextureFormat::Rgb24, bytes({128, 0, 0})));
    const Ref<Material> above = sprite(Texture::create(1, 1, TextureFormat::Rgb24, bytes({64, 64, 0})));
    Card belowCard(below, everywhere, 0);
    Card aboveCard(above, everywhere, 1);
    above->set("SrcMode", 1);
    above->set("DstMode", 1);
    // With both factors at 1 the colours add up: 128 + 64 is 192, or c0, in red, and 0 + 64 is 40
    // in green.
    EXPECT_EQ(colorAt(0, 0), "c04000");
    above->set("SrcMode", 2);
    above->set("DstMode", 10);
    // These factors multiply the two colours: 128 * 64 / 255 is about 32, or 20, in red, and green
    // is 0 because the lower picture has none.
    EXPECT_EQ(colorAt(0, 0), "200000");
}

TEST_F(GlesGraphicsTest, camerasDrawIntoTexturesThatMaterialsCopy) {
    Card card(sprite(Texture::create(1, 1, TextureFormat::Rgba32, bytes({255, 0, 0, 128}))),
              {{0, 0}, {SIDE / 2, SIDE}});
    card.node.setLayer(2);
    const Ref<RenderTexture> drawn = RenderTexture::getTemporary(SIDE, SIDE);
    const Ref<RenderTexture> copied = RenderTexture::getTemporary(SIDE, SIDE);
    Camera side = camera;
    // Only this camera is set to draw layer 2. It clears to transparent, so what the card doesn't
    // cover keeps an alpha of 0.
    side.cullingMask = 1 << 2;
    side.clearColor = {0, 0, 0, 0};
    side.renderInto(drawn);
    // Read from a target, the red is at full strength beside its alpha of 80, not darkened by it.
    EXPECT_EQ(colorAt(0, 0, drawn.get()), "ff0000 80");
    EXPECT_EQ(colorAt(SIDE - 1, 0, drawn.get()), "000000 00");

    const Ref<Material> swapRedAndGreen = make<Material>("Scenery/FragmentColorMatrix");
    // The matrix turns red into green and the added vector brings full blue, so ff0000 becomes
    // 00ffff. Alpha passes through unchanged.
    swapRedAndGreen->set("_fc0", Matrix4{0, 1, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1});
    swapRedAndGreen->set("_fc4", Vec4{0, 0, 1, 0});
    blit(drawn, copied, swapRedAndGreen);
    EXPECT_EQ(colorAt(0, 0, copied.get()), "00ffff 80");

    const Ref<Material> glow = make<Material>("Scenery/FragmentBlur");
    glow->setKeyword("TINT", true);
    glow->set("_vc4", Vec4{0.25f, 0, 0.5f, 0});
    glow->set("_fc0", Vec4{0.5f, 0.125f, 0.125f, 0});
    glow->set("_Color", Vec4{0, 0, 1, 2});
    blit(drawn, copied, glow);
    // The colour comes from the tint and the alpha from the blur, times 2. At the left edge 0.875
    // of the weight falls on the red half, and 128 * 2 * 0.875 is 224, or e0. At the right edge it
    // is 0.125, which gives 32, or 20.
    EXPECT_EQ(colorAt(0, 0, copied.get()), "0000ff e0");
    EXPECT_EQ(colorAt(SIDE - 1, 0, copied.get()), "0000ff 20");
}

TEST_F(GlesGraphicsTest, theScreenCanBeCapturedAndBlurred) {
    camera.clearColor = {0, 0, 0, 1};
    Card card(make<Material>("Scenery/Sprite"), {{0, 0}, {SIDE / 2, SIDE}});
    const Picture sharp = capture(camera, SIDE, SIDE);
    // The comma makes the camera render first, so that the screen holds the same view when it is
    // read.
    EXPECT_EQ(sharp.pixels, (camera.render(), Graphics::current().read(nullptr).pixels));

    const Ref<Texture> texture = sharp.toTexture();
    const Ref<Material> blur = make<Material>("Scenery/GausianBlur");
    blur->set("_BlurAmount", 0.2F);
    blitInPlace(texture, blur, 5);
    // The order of 1 puts the blurred picture over the sharp card, which is still in the scene.
    Card blurred(sprite(texture), everywhere, 1);
    const std::string middle = colorAt(SIDE / 2, SIDE / 2);
    // The sharp edge between white and black runs through the middle, so without the blur the
    // pixel would be one or the other. Comparing the texts works because hexadecimal digits of
    // equal number and case sort like their values.
    EXPECT_GT(middle, "400000");
    EXPECT_LT(middle, "c00000");
}

TEST_F(GlesGraphicsTest, disposedTargetsLeaveTheScreenAlone) {
    Card card(make<Material>("Scenery/Sprite"), everywhere);
    const Ref<RenderTexture> target = RenderTexture::getTemporary(SIDE, SIDE);
    target->dispose();
    camera.render();
    const Picture before = Graphics::current().read(nullptr);
    // In OpenGL, framebuffer 0 is the screen. A target that has lost its framebuffer must
    // therefore be skipped, or the camera and the blit would draw over what the player sees.
    Camera{}.renderInto(target);
    blit(Texture::black(), target, make<Material>("Scenery/Sprite"));
    EXPECT_EQ(Graphics::current().read(nullptr).pixels, before.pixels);
    // Reading a disposed target still gives a picture of its full size, with every byte zero.
    EXPECT_EQ(Graphics::current().read(target.get()).pixels, std::vector<std::byte>(SIDE * SIDE * 4));
}

TEST_F(GlesGraphicsTest, glyphsHaveEdgesAndEffects) {
    // The distance values fall from left to right, so the glyph's edge is in the middle.
    const Ref<Texture> ramp = Texture::create(2, 1, TextureFormat::Alpha8, bytes({255, 0}));
    const Ref<Material> font = make<Material>("Scenery/SDFFont");
    font->setMainTexture(ramp);
    font->set("_EffectColor", Vec4{1, 0, 0, 1});
    font->set("_EdgeParams", Matrix4{0.5f, 0.25f, 0, 0, 0.51f, 0.26f, 0, 0, 0.01f, 0.01f, 0, 0, 3, 1, 0, 1});
    Card card(font, everywhere);
    card.renderer.setTint({0, 1, 0, 1});
    // The tint fills the glyph on the left, the effect's colour follows just past the edge in the
    // middle, and beyond that nothing is drawn.
    EXPECT_EQ(colorAt(0, 0), "00ff00");
    EXPECT_EQ(colorAt(SIDE / 2 + 1, 0), "ff0000");
    EXPECT_EQ(colorAt(SIDE - 1, 0), "000000");

    // The same material goes on with another shader, which has to take up the values that were
    // already set.
    font->setShader("Scenery/SDFFontShadow");
    font->set("_EdgeParams", Matrix4{0.5f, 0.5f, 0, -0.25f, 0.51f, 0.51f, 0, 0, 0.01f, 0.01f, 0, 0, 3, 1, 0, 1});
    EXPECT_EQ(colorAt(SIDE / 2 + 1, 0), "ff0000");
    EXPECT_EQ(colorAt(SIDE - 1, 0), "000000");
}

TEST_F(GlesGraphicsTest, outlinesStayWithinTheirGlyph) {
    // Two glyphs side by side; the card shows the left one with a margin that reaches into the other.
    const Ref<Texture> glyphs = Texture::create(4, 1, TextureFormat::Alpha8, bytes({0, 255, 255, 255}));
    const Ref<Material> font = make<Material>("Scenery/DynamicFontOutline");
    font->setMainTexture(glyphs);
    font->set("_Outline", Vec4{1, 0, 0, 1});
    font->set("_OutlineSize", Vec4{0.125f, 0, 0, 0});
    Card card(font, everywhere);
    card.renderer.setTint({0, 1, 0, 1});
    // Here the vertex color isn't a colour but the glyph's area in the texture: from 0, 0 to 0.5,
    // 1, the left two of the four columns.
    card.renderer.mesh().setColor(VertexColor::fromFloats({0, 0, 0.5f, 1}));
    EXPECT_EQ(colorAt(6, 0), "00ff00");
    // Pixel 9 is at 0.59 of the width, 0.09 past the glyph's border and thus within the outline of
    // 0.125. The neighbour's pixels there are full but must not appear as fill, and at the right
    // edge they don't appear at all.
    EXPECT_EQ(colorAt(9, 0), "ff0000");
    EXPECT_EQ(colorAt(SIDE - 1, 0), "000000");
}

TEST_F(GlesGraphicsTest, allShadersCompile) {
    const std::pair<std::string_view, std::string_view> shaders[] = {
        {"Sprite", ""},
        {"Sprite", "GRAYSCALE"},
        {"Sprite", "SPLIT_ALPHA"},
        {"Background", ""},
        {"Mask", ""},
        {"SDFFont", ""},
        {"SDFFontShadow", ""},
        {"DynamicFont", ""},
        {"DynamicFontOutline", ""},
        {"DynamicFontShadow", ""},
        {"FragmentBlur", ""},
        {"FragmentBlur", "TINT"},
        {"FragmentColorMatrix", ""},
        {"GausianBlur", ""},
    };
    // Listens before the first material is drawn, so that any complaint about a shader is caught.
    const test::LogLines log;
    for (const auto& [name, keyword] : shaders) {
        const Ref<Material> material = make<Material>(fmt::format("Scenery/{}", name));
        material->setKeyword(keyword.empty() ? "NONE" : keyword, true);
        Card card(material);
        // Each shader has to be drawn with, as creating a material alone may not compile it. The
        // card ends with its round, so the next shader is drawn on its own.
        camera.render();
    }
    EXPECT_THAT(log.lines, ElementsAre());
}

TEST_F(GlesGraphicsTest, aPlainShaderStandsInForAMissingOne) {
    const test::LogLines log;
    Card card(make<Material>("Scenery/None"), everywhere);
    EXPECT_EQ(colorAt(0, 0), "ffffff");
    // Drawn a second time to show that the missing shader is reported once and not in every frame.
    EXPECT_EQ(colorAt(0, 0), "ffffff");
    EXPECT_THAT(log.lines, ElementsAre(HasSubstr("\"Scenery/None\"")));
}

}  // namespace
}  // namespace game::engine
