/*
 * Checks the way from text to glyph positions. ShapedText::from() keeps the characters in reading
 * order, joins Arabic letters and adds a level for each character where the direction matters;
 * placesInLine() turns glyphs and levels into places. seen() runs a line through the latter and
 * reads the result from left to right. Joining is checked on the characters alone, and the marks
 * on made-up glyphs.
 */
#include <gtest/gtest.h>

#include <map>

#include "platform/base/Utf8.h"
#include "platform/engine/DynamicFont.h"
#include "platform/engine/ShapedText.h"

using namespace game;
using namespace game::engine;

namespace {

constexpr int ADVANCE = 10;

// Takes only the measures; the other four fields stay empty.
Glyph glyph(int minX, int minY, int maxX, int maxY, int advance) {
    return {minX, minY, maxX, maxY, advance, {}, {}, {}, {}};
}

const Glyph LETTER = glyph(1, 0, 9, 20, ADVANCE);

/// The characters from `first` on as one line, in the order in which they are seen from left to right.
std::string seen(const ShapedText& text, size_t first = 0, size_t count = std::u32string::npos) {
    const std::u32string line = text.characters.substr(first, count);
    const std::vector<Glyph> glyphs(line.size(), LETTER);
    // Empty levels mean that the whole text runs from left to right, which is the same as level 0
    // for each character.
    const std::vector<int8_t> levels =
        text.levels.empty() ? std::vector<int8_t>(line.size())
                            : std::vector(text.levels.data() + first, text.levels.data() + first + line.size());
    const std::vector<Vec2> places = placesInLine(glyphs, levels);
    // The map sorts by x, which turns reading order into visible order. It works because each
    // letter advances by 10 and so has a place of its own.
    std::map<float, char32_t> byPlace;
    for (size_t i = 0; i < line.size(); ++i) {
        byPlace[places[i].x] = line[i];
    }
    std::u32string shown;
    for (const auto& [place, character] : byPlace) {
        shown += character;
    }
    return utf8::encode(shown);
}

}  // namespace

TEST(ShapedText, isSeenInTheOrderOfItsScript) {
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"", ""},
        {"Wörter, 12 (Привет)!", "Wörter, 12 (Привет)!"},
        {"אבג", "גבא"},
        {"אב 125 גד", "דג 125 בא"},                  // numbers
        {"אב (Level 12) גד!", "!דג (Level 12) בא"},  // other scripts, brackets, the mark at the end
        {"Level אב 3", "Level 3 בא"},                // the first letter decides where the text begins
        {"א\u200Fב\u200Cג", "גבא"},                  // what only steers has no picture
    };
    for (const auto& [text, expected] : cases) {
        EXPECT_EQ(seen(ShapedText::from(text)), expected) << text;
    }
    EXPECT_TRUE(ShapedText::from("Привет").levels.empty());
}

TEST(ShapedText, linesBrokenByALayoutBeginWithWhatIsReadFirst) {
    // The line breaks count as characters: the second line begins at 9 and the third at 13. The
    // first line is cut in two below, as a layout would do, and the space at 5 belongs to neither
    // part.
    const ShapedText text = ShapedText::from("אב גד הו\n12!\nab");

    // Each part is ordered by itself. If the whole line were turned round before the cut, its last
    // word would be read first.
    EXPECT_EQ(seen(text, 0, 5), "דג בא");
    EXPECT_EQ(seen(text, 6, 2), "וה");
    EXPECT_EQ(seen(text, 9, 3), "!12") << "without letters of its own it goes on as before";
    EXPECT_EQ(seen(text, 13, 2), "ab");
}

TEST(ShapedText, arabicLettersJoin) {
    const std::pair<std::string_view, std::u32string_view> cases[] = {
        {"بيت", U"\uFE91\uFEF4\uFE96"},
        {"لا سلام", U"\uFEFB \uFEB3\uFEFC\uFEE1"},  // lam and alef are one
        {"لَا", U"\uFEFB\u064E"},                    // also around a vowel
        {"بَّ", U"\uFE8F\u0651\u064E"},               // the vowel above the doubling
        {"پ ٣4", U"\uFB56 \u06634"},                // Persian; digits stay
        {"\uFEFB \uFE91", U"\uFEFB \uFE91"},        // joined already
    };
    for (const auto& [text, expected] : cases) {
        // Compared as UTF-8 so that a failure prints readable text.
        EXPECT_EQ(utf8::encode(ShapedText::from(text).characters), utf8::encode(expected)) << text;
    }
}

TEST(ShapedText, marksStandClearOverAndUnderTheirLetter) {
    const Glyph above = glyph(0, 12, 4, 16, 0);
    // Lies wholly left of its origin, so its own bounds have to be taken into account when it is
    // centred.
    const Glyph below = glyph(-6, -5, -2, -1, 0);
    const Glyph glyphs[] = {LETTER, LETTER, above, above, below};
    // Odd levels run from right to left: the first letter stands at 10 and the second, which
    // carries all three marks, at 0.
    const int8_t levels[] = {1, 1, 1, 1, 1};

    const std::vector<Vec2> places = placesInLine(glyphs, levels);

    EXPECT_EQ(places[0], (Vec2{ADVANCE, 0}));
    EXPECT_EQ(places[1], (Vec2{0, 0}));
    // Centred over the letter: its middle is 5, that of the mark 2, so x is 3. The mark's lower
    // edge is at 12 + 10 = 22, two above the letter's top at 20.
    EXPECT_EQ(places[2], (Vec2{3, 10}));
    // Stacked on the first mark, which ends at 26: 12 + 16 = 28 leaves the same gap of two.
    EXPECT_EQ(places[3], (Vec2{3, 16}));
    // The middle of the mark is -4, so x is 5 + 4 = 9. Its top comes to -2, two below the letter.
    EXPECT_EQ(places[4], (Vec2{9, -1}));
}
