/*
 * Builds bitmap fonts from small XML descriptions and compares the resulting metrics, letters and
 * error messages with values worked out by hand. The tests take their 1024 by 16 page, and where
 * needed the ready description of square letters, from the shared fixture. Measures are checked
 * after division by the font's scale, and regions in coordinates of the whole page.
 */
#include "display/text/BitmapFont.h"
#include "tests/display/text/TextTest.h"

namespace game::display {
namespace {

using BitmapFontTest = TextTest;

TEST_F(BitmapFontTest, readsItsDescription) {
    // The count of 7 disagrees with the three entries on purpose: the entries decide, not the
    // count.
    const auto font = make<BitmapFont>(page(),
                                       "<?xml version='1.0'?><font><!-- made by hand -->"
                                       "<info face='Made' size='64' scale='2'/><common lineHeight='80' base='60'/>"
                                       "<pages><page id='0' file='made.png'/></pages>"
                                       "<chars count='7'>"
                                       "<char id='65' x='8' y='2' width='20' height='10' xoffset='-2' yoffset='6' "
                                       "xadvance='22' page='0'/>"
                                       "<char id='66' x='40' xoffset='4'/>"
                                       "<char id='65' width='12'/>"
                                       "</chars>"
                                       "<kernings count='1'><kerning first='65' second='66' amount='-3'/></kernings>"
                                       "</font>");
    EXPECT_EQ(font->name(), "Made");
    // With a scale of 2 all measures are halved: 64, 80 and 60 become 32, 40 and 30.
    EXPECT_EQ((std::array{font->size(), font->lineHeight, font->baseline}), (std::array{32.0F, 40.0F, 30.0F}));
    const BitmapChar* const b = font->getChar(66);
    ASSERT_TRUE(b);
    // Letter 66 gives just x and xoffset; the rest carries over from the entry before it. So y 2,
    // width 20 and height 10 become 1, 10 and 5 after halving, and x 40 becomes 20.
    EXPECT_EQ(b->texture->region(), (Rectangle{20, 1, 10, 5}));
    EXPECT_EQ((std::array{b->xOffset, b->yOffset, b->xAdvance}), (std::array{2.0F, 3.0F, 11.0F}));
    EXPECT_EQ(font->getChar(65)->width(), 6) << "the last one holds";
    EXPECT_EQ(font->getCharIDs().size(), 2U);
    // Blanks, no-break spaces and line ends need no entry of their own, but a tab does.
    EXPECT_TRUE(font->hasChars("A B\u00A0\r\nA"));
    EXPECT_FALSE(font->hasChars("AC"));
    EXPECT_FALSE(font->hasChars("A\tB"));
}

TEST_F(BitmapFontTest, refusesBrokenDescriptions) {
    const std::string_view common = "<common lineHeight='10' base='8'/>";
    const struct {
        std::string_view info;
        std::string_view common;
        std::string_view chars;
        std::string_view message;
    } cases[] = {
        {"<info size='10'/>", common, "<chars", "Font: Error parsing start element tag"},
        {"<info size='10'/>", common, "", "Font: there is no <chars>"},
        {"", common, "<chars/>", "Font: there is no <info>"},
        {"<info size='0'/>", common, "<chars/>", "<info>: size must be above 0"},
        {"<info size='10' scale='1e-9'/>", common, "<chars/>", "<info>: scale must be above 0"},
        {"<info size='10'/>", "<common lineHeight='10'/>", "<chars/>", "<common>: \"\" is no number in base"},
        {"<info size='10'/>", common, "<chars><char x='1.5'/></chars>", "<char>: x must be a whole number"},
        {"<info size='10'/>", common, "<chars><char id='A'/></chars>", "<char>: \"A\" is no number in id"},
        {"<info size='10'/>", common, "<chars><char id='7' x='1020' width='10'/></chars>", "the letter 7 lies outside"},
        {"<info size='10'/>", common, "<chars><char id='7' width='-1'/></chars>", "the letter 7 lies outside"},
    };
    // The page is 1024 pixels wide, so a letter at 1020 with a width of 10 would end at 1030 and
    // is refused. A missing base is read as an empty text, hence the empty quotes in that message.
    for (const auto& [info, metrics, chars, message] : cases) {
        try {
            make<BitmapFont>(page(), fmt::format("<font>{}{}{}</font>", info, metrics, chars));
            ADD_FAILURE() << message;
        } catch (const std::invalid_argument& error) {
            // The message may say more than the expected part. An exception of another type isn't
            // caught here and fails the test.
            EXPECT_NE(std::string_view(error.what()).find(message), std::string_view::npos) << error.what();
        }
    }
}

TEST_F(BitmapFontTest, liesInAPageWithOtherPictures) {
    // The clear edge of the font's picture was cut off: 5 pixels at the left, 2 at the top.
    const auto region = make<SubTexture>(page(), Rectangle{100, 4, 900, 10}, false, Rectangle{-5, -2, 1000, 12});
    const auto font = make<BitmapFont>(region,
                                       "<font><info size='10'/><common lineHeight='10' base='8'/>"
                                       "<chars><char id='65' x='15' y='2' width='10' height='10'/></chars></font>");
    // The description counts from the uncut picture: 100 + 15 - 5 = 110 across and 4 + 2 - 2 = 4
    // down.
    EXPECT_EQ(font->getChar('A')->texture->region(), (Rectangle{110, 4, 10, 10}));
}

TEST_F(BitmapFontTest, givesTextsAsImages) {
    const auto font = make<BitmapFont>(page(), squares());
    // At size 20 letters are 20 wide, so "ab c" takes 80 of 100 and the rest goes to a second
    // line, for which a height of 20 has no room. Blanks get no image, which leaves three. Aligned
    // right, the c ends at 100 and starts at 80.
    const Ref<Sprite> sprite = font->createSprite(
        "ab c\u00A0d", {.width = 100, .height = 20, .fontSize = 20, .hAlign = "right", .vAlign = "top"});
    ASSERT_EQ(sprite->numChildren(), 3);
    EXPECT_EQ(sprite->getChildAt(2)->bounds(), (Rectangle{80, 0, 20, 20}));
}

}  // namespace
}  // namespace game::display
