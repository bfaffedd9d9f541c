/*
 * Checks the numbers that the distance field font hands to its shader: how soft the edges are, and
 * where glows and shadows lie. A field is laid out and drawn by a frame first, because the
 * properties depend on its scale on the screen. The font's description must name its outline,
 * which the fixture adds to the square letters.
 */
#include "display/text/SdfBitmapFont.h"
#include "tests/display/text/TextTest.h"

namespace game::display {
namespace {

struct SdfBitmapFontTest : TextTest {
    SdfBitmapFontTest() { TextField::registerBitmapFont(make<SdfBitmapFont>(page(), squares("outline='6'")), "sdf"); }

    Ref<TextField> addSdfText(std::optional<TextStyle> style = {}) {
        const Ref<TextField> field = addText("ab", 100, 20);
        field->setHAlign("left");
        field->setFontName("sdf");
        field->setStyle(style);
        frame();
        return field;
    }

    /// A row of "_EdgeParams", which the shader reads as a matrix.
    static std::array<float, 4> row(const TextField& field, size_t index) {
        const auto* const value = field.renderer().properties().find("_EdgeParams");
        const auto& m = std::get<engine::Matrix4>(*value);
        // The matrix is stored column by column, so neighbours in a row are 4 apart.
        return {m[index], m[index + 4], m[index + 8], m[index + 12]};
    }
};

TEST_F(SdfBitmapFontTest, edgesFollowTheScaleOnTheScreen) {
    const Ref<TextField> field = addSdfText();
    const float softness = 0.25F / 3;
    // The edge is a band around 0.5: it begins one softness below and is two wide.
    EXPECT_FLOAT_EQ(row(*field, 0)[0], 0.5F - softness);
    EXPECT_FLOAT_EQ(row(*field, 0)[2], 2 * softness);
    EXPECT_EQ(row(*field, 1), (std::array{1.0F, 1.0F, 1.0F, 1.0F}));
    EXPECT_EQ(row(*field, 3), (std::array{0.0F, 0.0F, 0.0F, 1.0F}));

    // Twice the scale halves the band, and the minus sign of a mirrored text must not matter.
    // Doubling the font size halves it once more: from 2 to 1 to 0.5 times the softness.
    scenery->root()->setScaleX(-2);
    frame();
    EXPECT_FLOAT_EQ(row(*field, 0)[2], softness);
    field->setFontSize(20);
    frame();
    EXPECT_FLOAT_EQ(row(*field, 0)[2], softness / 2);
}

TEST_F(SdfBitmapFontTest, lettersGlow) {
    const Ref<TextField> field = addSdfText(TextStyle{.blur = 100, .type = "glow", .color = 0xFF0000});
    EXPECT_EQ(field->renderer().material()->shader(), "Scenery/SDFFont");
    const std::array<float, 4> letter = row(*field, 0);
    // Despite a blur of 100 the glow begins just 0.25 below the letter's edge.
    EXPECT_EQ(row(*field, 1), (std::array{letter[0] - 0.25F, letter[1] - 0.25F, letter[2], 1.0F}));
    EXPECT_EQ(std::get<engine::Vec4>(*field->renderer().properties().find("_EffectColor")), (engine::Vec4{1, 0, 0, 1}));
    // Without the glow the b would stand at 10, right after the a.
    EXPECT_EQ(vertices(*field)[4].position.x, 14) << "each letter stands a third of the glow further apart";
}

TEST_F(SdfBitmapFontTest, lettersThrowShadows) {
    const Ref<TextField> field = addSdfText();
    field->setStyle(TextStyle{.x = 2, .y = 100, .strength = 2000, .blur = 3, .type = "dropShadow"});
    frame();
    EXPECT_EQ(field->renderer().material()->shader(), "Scenery/SDFFontShadow");
    // Offsets are fractions of the 1024 by 16 page. The shadow lies to the right, so the shader
    // has to look to the left, hence the minus. Of the 100 units asked for downwards 3 are left.
    EXPECT_EQ(row(*field, 3), (std::array{-2 / 1024.0F, 3 / 16.0F, 0.0F, 1.0F}));
}

TEST_F(SdfBitmapFontTest, needsToKnowHowFarItMeasures) {
    EXPECT_THROW(make<SdfBitmapFont>(page(), squares()), std::invalid_argument);
}

}  // namespace
}  // namespace game::display
