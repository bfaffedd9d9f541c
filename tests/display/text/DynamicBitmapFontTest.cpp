/*
 * Checks the font that draws its letters into a texture as texts need them: the order of letters
 * in mixed writing directions, where lines may break, what happens when the texture fills up, and
 * outlines. Texts use the fallback font at its drawing size, so that nothing is scaled. The tests
 * read the vertices of the finished mesh, four to a letter, and blanks have none.
 */
#include "display/text/DynamicBitmapFont.h"
#include "platform/base/Utf8.h"
#include "tests/display/text/TextTest.h"

namespace game::display {
namespace {

struct DynamicBitmapFontTest : TextTest {
    /// Adds a text in the size in which the font draws its letters.
    Ref<TextField> addText(std::string_view text, float width, float height = 1000) {
        // The qualified name is needed: this method hides the one it calls.
        const Ref<TextField> field = TextTest::addText(text, width, height);
        field->setFontName(TextField::FALLBACK_FONT);
        field->setFontSize(DynamicBitmapFont::SIZE);
        field->setVAlign("top");
        return field;
    }

    /// The order in which the letters are seen. They are numbered from 0 in reading order.
    static std::string order(TextField& field) {
        struct Letter {
            int line;
            float x;
            size_t number;
            auto operator<=>(const Letter&) const = default;
        };
        // Letters lie in the mesh in reading order, so the index of a letter's first corner
        // divided by 4 is its number. Sorting by line and then by x gives the order on the screen.
        const std::vector<engine::Vertex> corners = vertices(field);
        std::vector<Letter> letters;
        for (size_t i = 0; i < corners.size(); i += 4) {
            const float bottom = -corners[i].position.y;
            letters.push_back({static_cast<int>((bottom - 20) / 47), corners[i].position.x, i / 4});
        }
        std::ranges::sort(letters);
        std::string seen;
        for (size_t i = 0; i < letters.size(); ++i) {
            seen += i > 0 && letters[i].line != letters[i - 1].line ? "|" : "";
            seen += std::to_string(letters[i].number);
        }
        return seen;
    }
};

TEST_F(DynamicBitmapFontTest, linesFollowTheReader) {
    EXPECT_EQ(order(*addText("ab cd", 80)), "01|23");
    EXPECT_EQ(order(*addText("аб вг", 80)), "01|23");
    EXPECT_EQ(order(*addText("دار ورد", 100)), "210|543") << "the first word stands on the first line";
    // The first letter sets the direction of the line: the digits 3 and 4 follow the word and so
    // stand to its left, yet keep their own order.
    EXPECT_EQ(order(*addText("دار 25", 1000)), "34210") << "numbers run from left to right";
    EXPECT_EQ(order(*addText("دار ab", 1000)), "34210");
    // Here the line runs from left to right, and just the word inside it is turned round.
    EXPECT_EQ(order(*addText("ab دار", 1000)), "01432");
}

TEST_F(DynamicBitmapFontTest, onlyScriptsWithoutWordsAreBrokenAnywhere) {
    const auto sizeIn = [this](std::string_view text) {
        const Ref<TextField> field = addText(text, 100);
        field->setAutoScale(true);
        field->redraw();
        return field->realFontSize();
    };
    // Arrows may be parted anywhere, so they fill several lines at full size. The two words below
    // have to shrink until they fit into 100.
    EXPECT_EQ(sizeIn("→→→→→→→→"), 40);
    EXPECT_LT(sizeIn("abcdefgh"), 40);
    EXPECT_LT(sizeIn("دددددددددددد"), 40);
}

TEST_F(DynamicBitmapFontTest, textsOutliveAFullTexture) {
    const Ref<TextField> first = addText("first", 1000);
    frame();
    const engine::Vec2 before = vertices(*first)[0].uv;
    std::string many;
    // These 336 characters are more than the texture can hold along with the earlier letters.
    for (char32_t character = 0x100; character < 0x250; ++character) {
        many += utf8::encode({&character, 1});
    }
    addText(many, 1000);
    frame();
    EXPECT_NE(vertices(*first)[0].uv, before);
    // The old text must have moved to the same place as a new one, or it would show parts of other
    // letters.
    EXPECT_EQ(vertices(*first)[0].uv, vertices(*addText("first", 1000))[0].uv);
}

TEST_F(DynamicBitmapFontTest, outlinesTakeRoomAroundLetters) {
    const Ref<TextField> field = addText("a\U0001F600", 1000);
    const float left = vertices(*field)[0].position.x;
    const engine::Vec2 uv = vertices(*field)[0].uv;
    EXPECT_EQ(field->renderer().mesh().positions().size(), 4U) << "others than the common characters aren't drawn";
    // 128512 is U+1F600. It is reported once, although two redraws have been forced by now.
    EXPECT_EQ(timesLogged("[Scenery] Missing character: 128512"), 1);

    field->setStyle(TextStyle{.type = "glow", .color = 0x00FF00});
    const engine::Vertex corner = vertices(*field)[0];
    const auto size = std::get<engine::Vec4>(*field->renderer().properties().find("_OutlineSize"));
    // The quad grows by 3 units to make room for the glow, and its texture coordinates grow by the
    // matching amount. The letter's own left edge travels in the red channel, so it is passed
    // through the same rounding before comparing.
    EXPECT_EQ(corner.position.x, left - 3);
    EXPECT_FLOAT_EQ(corner.uv.x, uv.x - size.x);
    EXPECT_EQ(corner.color.r, engine::VertexColor::fromFloats({uv.x, 0, 0, 0}).r);
    EXPECT_EQ(field->renderer().material()->shader(), "Scenery/DynamicFontOutline");
}

}  // namespace
}  // namespace game::display
