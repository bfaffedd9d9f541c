/*
 * Checks fonts that draw their glyphs on request into a texture, and the atlas that packs those
 * glyphs. A request returns whether its characters could be placed, and glyph() then finds them. A
 * texture that is too small grows, and the rebuilt delegate tells of it; a request beyond the
 * largest size fails without harming earlier glyphs.
 */
#include <gtest/gtest.h>

#include "platform/engine/DynamicFont.h"
#include "platform/engine/GlyphAtlas.h"

using namespace game;
using namespace std::string_literals;
using namespace game::engine;

namespace {

/// Counts, and looks at the font from within the call.
class Listener : public Object {
public:
    void hear(DynamicFont& font) {
        ++count;
        // Users look up their glyphs anew from within this call, so the font must already be
        // complete when it is made.
        sawGlyph = font.glyph(U'A').has_value();
    }

    int count = 0;
    bool sawGlyph = false;
};

std::u32string charactersFrom(char32_t first, size_t count) {
    std::u32string characters;
    for (size_t i = 0; i < count; ++i) {
        characters += static_cast<char32_t>(first + i);
    }
    return characters;
}

}  // namespace

TEST(DynamicFont, drawsManyScriptsAndLeavesOutWhatNoFontHas) {
    const Ref<DynamicFont> font = DynamicFont::create("Arial Bold", 40);
    // A Unicode noncharacter, for which no font should have a glyph. The request succeeds all the
    // same, and only glyph() shows that it is missing.
    constexpr char32_t IN_NO_FONT = 0xFFFFE;

    EXPECT_TRUE(font->request(U"AgЖ\uFE91 "s + IN_NO_FONT));

    EXPECT_TRUE(font->glyph(U'Ж') && font->glyph(U'\uFE91'));
    EXPECT_FALSE(font->glyph(IN_NO_FONT));
    EXPECT_FALSE(font->glyph(U'B')) << "wasn't requested";
    EXPECT_GE(font->lineHeight(), 40);
    // Heights count from the baseline: the A stands on it and the g reaches below.
    EXPECT_NEAR(font->glyph(U'A')->minY, 0, 1);
    EXPECT_NEAR(font->glyph(U'A')->maxY, 30, 4);
    EXPECT_LT(font->glyph(U'g')->minY, -5);
    EXPECT_GT(font->glyph(U' ')->advance, 5);
    EXPECT_EQ(font->glyph(U' ')->maxX, font->glyph(U' ')->minX);
}

TEST(DynamicFont, growsOnceFullAndTellsWhenAllIsInPlace) {
    const Ref<DynamicFont> font = DynamicFont::create("Arial Bold", 40);
    const Ref<Texture> texture = font->texture();
    const int firstWidth = texture->width();
    const Ref<Listener> listener = make<Listener>();
    font->rebuilt = {listener.get(), &Listener::hear};

    font->request(U"A");
    EXPECT_EQ(listener->count, 0);
    // Two hundred characters overflow the first texture. There is still one call of the delegate,
    // and the texture remains the same object, so materials that hold it stay valid.
    EXPECT_TRUE(font->request(charactersFrom(U'A', 200)));

    EXPECT_EQ(listener->count, 1);
    EXPECT_TRUE(listener->sawGlyph);
    EXPECT_EQ(font->texture(), texture);
    EXPECT_GT(texture->width(), firstWidth);
}

TEST(DynamicFont, refusesMoreThanATextureHoldsAndKeepsWhatItHas) {
    const Ref<DynamicFont> font = DynamicFont::create("Arial Bold", 400);
    ASSERT_TRUE(font->request(U"AB"));
    const int width = font->texture()->width();

    EXPECT_FALSE(font->request(charactersFrom(U'A', 100)));

    EXPECT_TRUE(font->glyph(U'A'));
    // The refused request must not leave a grown texture behind, and later requests that fit still
    // work.
    EXPECT_EQ(font->texture()->width(), width);
    EXPECT_TRUE(font->request(U"YZ"));
    EXPECT_TRUE(font->glyph(U'Z'));
}

TEST(GlyphAtlas, paintsGlyphsInTheAlphaOfWhiteClearOfEachOther) {
    constexpr int SIDE = 32;
    GlyphAtlas atlas(SIDE);
    // The coverage runs from the top row down: 1 2, 3 4, 5 6. With its top at 2 and a height of 3,
    // the glyph's lowest edge is at -1.
    const GlyphPicture picture{
        .left = 1, .top = 2, .width = 2, .height = 3, .advance = 4, .coverage = {1, 2, 3, 4, 5, 6}};

    EXPECT_TRUE(atlas.add(U'a', picture));
    EXPECT_TRUE(atlas.add(U'b', picture));

    const Glyph glyph = *atlas.find(U'b');
    EXPECT_EQ(glyph.minY, -1);
    // A side that is a power of two keeps these divisions and products exact, so the cast doesn't
    // slip to a neighbouring pixel.
    const auto pixelAt = [&](Vec2 uv) {
        return static_cast<size_t>(uv.y * SIDE) * SIDE + static_cast<size_t>(uv.x * SIDE);
    };
    const auto alphaOf = [&](size_t pixel) { return std::to_integer<int>(atlas.pixels()[pixel * 4 + 3]); };
    const size_t bottomLeft = pixelAt(glyph.uvBottomLeft);
    EXPECT_EQ(atlas.pixels()[bottomLeft * 4], std::byte{0xFF});
    EXPECT_EQ(alphaOf(bottomLeft), 5);
    // The upper right corner lies just outside the glyph, so the last pixel is one row down and
    // one to the left.
    EXPECT_EQ(alphaOf(pixelAt(glyph.uvTopRight) - SIDE - 1), 2);
    // Leftwards from b come its own margin and that of a, both clear, and then the lower right
    // pixel of a, which is 6.
    for (int distance = 1; distance <= 2 * GlyphAtlas::MARGIN; ++distance) {
        EXPECT_EQ(alphaOf(bottomLeft - distance), 0);
    }
    EXPECT_EQ(alphaOf(bottomLeft - 2 * GlyphAtlas::MARGIN - 1), 6);
}
