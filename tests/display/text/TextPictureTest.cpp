/*
 * Draws real letters and judges them by the colours of the finished picture, which covers what the
 * other text tests can't see: the work of the shaders. A blue quad fills the background, a letter
 * is put in the middle, and a horizontal line of pixels is turned into a short string of colour
 * names. Blended pixels at the edges depend on how the shapes meet the pixels, so the tests allow
 * for a few or remove them.
 */
#include <gmock/gmock.h>

#include "display/text/SdfBitmapFont.h"
#include "display/text/TextField.h"
#include "display/textures/NativeTextureWrapper.h"
#include "platform/engine/Resources.h"
#include "tests/display/PictureTest.h"

namespace game::display {
namespace {

struct TextPictureTest : PictureTest {
    TextPictureTest() {
        constexpr std::string_view PATH = "fonts/VURodEdar-Azuv";
        const Ref<SceneryTexture> page =
            SceneryTexture::fromBitmapData(NativeTextureWrapper::getTextureWrapper(engine.resources().texture(PATH)));
        TextField::registerBitmapFont(make<SdfBitmapFont>(page, engine.resources().text(PATH).value()), "sdf");
        // Added first, so that it lies behind the letters that come later.
        addQuad(0, 0, WIDTH, HEIGHT)->setColor(Color::BLUE);
    }

    /// Adds a text in the middle of the picture. A capital I has straight sides.
    Ref<TextField> addLetter(std::string_view font, float scale, std::string_view text = "I") {
        const Ref<TextField> field = make<TextField>(100.0F, 50.0F, text, font, 40.0F, Color::WHITE);
        // With the pivot in the middle of the box the letter stays at the centre of the picture
        // whatever its scale.
        field->alignPivot();
        field->setX(WIDTH / 2);
        field->setY(HEIGHT / 2);
        field->setScale(scale);
        scenery->root()->addChild(field);
        return field;
    }

    /// The sequence of colours along a horizontal line through the letter: "B" for the background, "W" for the letter,
    /// "R" and "K" for red and black, "." for anything between.
    std::string across(int y = HEIGHT / 2) const {
        std::string seen;
        for (int x = 0; x < WIDTH; ++x) {
            const char color = nameOf(colorAt(x, y));
            // Runs of a pure colour shrink to one letter, but blended pixels are all kept, so that
            // a test can count them: five blue, one blended, four white, one blended and five blue
            // pixels give "B.W.B".
            if (seen.empty() || color == '.' || color != seen.back()) {
                seen += color;
            }
        }
        return seen;
    }

    static char nameOf(uint32_t color) {
        // Only exact matches count as a colour; the slightest blend is a dot.
        switch (color) {
            case Color::BLUE:
                return 'B';
            case Color::WHITE:
                return 'W';
            case Color::RED:
                return 'R';
            case Color::BLACK:
                return 'K';
            default:
                return '.';
        }
    }
};

TEST_F(TextPictureTest, lettersStaySharpInEverySize) {
    for (const float scale : {0.5F, 1.0F, 5.0F}) {
        const Ref<TextField> letter = addLetter("sdf", scale);
        look();
        // At most two blended pixels are allowed on either side, whether the letter is drawn at
        // size 20, 40 or 200. A blurred enlargement would have more.
        EXPECT_THAT(across(), testing::MatchesRegex("B\\.?\\.?W\\.?\\.?B")) << scale;
        // The letter has to go before the next one comes, or both would be in the picture.
        letter->removeFromParent(true);
    }
}

TEST_F(TextPictureTest, lettersGlowAndThrowShadows) {
    const TextStyle glow{.blur = 4, .type = "glow", .color = Color::RED};
    const TextStyle shadow{.x = 3, .strength = 2000, .type = "dropShadow", .color = Color::BLACK};
    const struct {
        std::string_view font;
        TextStyle style;
        // A glow shows on both sides of the letter. The shadow is moved to the right, so it shows
        // on that side alone and the letter covers the rest.
        std::string_view seen;
    } cases[] = {{"sdf", glow, "BRWRB"}, {"sdf", shadow, "BWKB"}, {"FallbackFont", glow, "BRWRB"}};
    for (const auto& [font, style, expected] : cases) {
        const Ref<TextField> letter = addLetter(font, 2);  // scaled, so that each colour fills whole pixels
        letter->setStyle(style);
        look();
        std::string seen = across();
        // The dots are removed last, so the order of the pure colours remains whatever the width
        // of the edges.
        std::erase(seen, '.');
        EXPECT_EQ(seen, expected) << font << ' ' << style.type;
        letter->removeFromParent(true);
    }
}

TEST_F(TextPictureTest, outlinesDontPartJoinedLetters) {
    addLetter("FallbackFont", 1, "ـــ")->setStyle(TextStyle{.type = "glow", .color = Color::RED});
    look();
    std::string rows;
    // The letters' height isn't known here, so 40 lines around the middle are joined. Lines begin
    // and end with the background, which keeps a pattern from forming across two of them.
    for (int y = HEIGHT / 2 - 20; y < HEIGHT / 2 + 20; ++y) {
        rows += across(y);
    }
    std::erase(rows, '.');
    EXPECT_THAT(rows, testing::HasSubstr("RWR"));
    // Red between two stretches of white would mean that one letter's outline was drawn over its
    // neighbour.
    EXPECT_THAT(rows, testing::Not(testing::HasSubstr("WRW")));
}

}  // namespace
}  // namespace game::display
