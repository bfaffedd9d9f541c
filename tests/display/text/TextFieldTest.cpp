/*
 * Checks how a text field breaks, scales, aligns and draws its text, and when it does the work.
 * Most tests use a font whose letters are 10 by 10, so the expected places follow from counting
 * letters. Setters only note a change; the layout follows with the next frame, or as soon as a
 * result such as the text bounds is read. The last tests look at the draw calls, to see how texts
 * work with masks and batches.
 */
#include "display/text/TextField.h"
#include "tests/display/text/TextTest.h"

namespace game::display {
namespace {

using TextFieldTest = TextTest;

TEST_F(TextFieldTest, breaksLinesToFitTheBox) {
    // A width of 40 holds four letters, blanks included. In the case with the dash "a bc" would
    // fit, but then the dash would begin a line, so "bc" moves down with it. The dash is seen as a
    // hyphen because both share a picture. A height of 29 has room for two lines only, and an
    // empty line takes up height without showing among the rows.
    const struct {
        std::string_view text;
        float width;
        float height;
        std::string_view rows;
    } cases[] = {
        {"abcdef", 40, 20, "abcd|ef"},
        {"ab cd", 40, 20, "ab|cd"},
        {"ab\u00A0cd", 40, 20, "ab|cd"},
        {"abcd ef", 40, 20, "abcd|ef"},  // a blank that has no room takes none
        {"a bc defghi", 40, 40, "abc|defg|hi"},
        {"a bc — d", 40, 40, "a|bc-|d"},  // no line begins with a dash
        {"ab\ncd\nef", 40, 29, "ab|cd"},
        {"ab\n\ncd", 40, 30, "ab|cd"},
        {"abc", 9, 100, ""},
        {"abc", 100, 9, ""},
        {"", 100, 100, ""},
    };
    for (const auto& [text, width, height, expected] : cases) {
        EXPECT_EQ(rows(*addText(text, width, height)), expected) << text;
    }
}

TEST_F(TextFieldTest, makesLettersSmallerWhenAsked) {
    const Ref<TextField> field = addText("abcdef", 40, 20);
    field->setAutoScale(true);
    EXPECT_EQ(rows(*field), "abcdef");
    // Six letters of 6 take 36 of the 40 units; at 7 they would take 42. The size that was asked
    // for stays as it is.
    EXPECT_EQ(field->realFontSize(), 6);
    EXPECT_FLOAT_EQ(field->textBounds().width, 36);
    EXPECT_EQ(field->fontSize(), 10);

    field->setText("ab cdef");  // breaks at the blank, at once
    EXPECT_EQ(rows(*field), "ab|cdef");
    EXPECT_EQ(field->realFontSize(), 10);

    // Letters never get smaller than 3: then words are broken, and what has no room is left out.
    field->setText("abcdefgh");
    field->setWidth(10);
    field->setHeight(6);
    // At size 3 a line of 10 holds three letters and a height of 6 holds two lines, so "gh" is
    // left out.
    EXPECT_EQ(rows(*field), "abc|def");
    EXPECT_EQ(field->realFontSize(), 3);
}

TEST_F(TextFieldTest, standsInTheBoxAsTold) {
    const Ref<TextField> field = addText("ab", 45, 35);
    EXPECT_EQ(field->textBounds(), (Rectangle{12, 12, 20, 10}));  // whole units, not 12.5
    field->setHAlign("right");
    field->setVAlign("bottom");
    EXPECT_EQ(field->textBounds(), (Rectangle{25, 25, 20, 10}));
    EXPECT_THROW(field->setHAlign("middle"), std::invalid_argument);
    EXPECT_THROW(field->setVAlign("left"), std::invalid_argument);
    EXPECT_EQ(field->hAlign() + field->vAlign(), "rightbottom");

    field->setText("a\nb");
    field->setLeading(5);
    // Two lines of 10 with 5 between them make 25, which leaves 10 above them.
    EXPECT_EQ(field->textBounds(), (Rectangle{35, 10, 10, 25}));
    field->setLeading(0);
    field->setLineHeight(15);
    // Both lines now count as 15 when the text is placed, so it starts at 35 - 30 = 5. The bounds
    // leave out the spare 5 below the last line.
    EXPECT_EQ(field->textBounds(), (Rectangle{35, 5, 10, 25}));
    // A negative size is a multiple of the font's own: 2 times 10.
    field->setFontSize(-2);
    field->redraw();
    EXPECT_EQ(field->realFontSize(), 20);
}

TEST_F(TextFieldTest, itsBoxHasASizeOfItsOwn) {
    const Ref<TextField> field = addText("ab", 40, 20);
    field->setX(100);
    field->setScale(2);
    field->setWidth(50);
    // The width belongs to the box before scaling: 50 by 20 at a scale of 2 covers 100 by 40. An
    // ordinary display object would change its scale instead.
    EXPECT_EQ(field->bounds(), (Rectangle{100, 0, 100, 40}));
    EXPECT_EQ(field->scaleX(), 2);

    field->alignPivot("right", "bottom");
    field->invalidate();
    EXPECT_EQ(field->bounds(), (Rectangle{0, -40, 100, 40}));
    // In the box the text starts at 15 and 5; the pivot at 50 and 20 is taken off. The bounds that
    // touches use, below, don't have it taken off.
    EXPECT_EQ(field->textBounds(), (Rectangle{-35, -15, 20, 10}));
    EXPECT_EQ(field->getBounds(field.get()), (Rectangle{0, 0, 50, 20})) << "touches find it where it was";
}

TEST_F(TextFieldTest, theBoxCanTakeTheTextsSize) {
    const Ref<TextField> field = addText("abcdefgh\ni", 10, 10);
    field->setAutoSize("bothDirections");
    EXPECT_EQ(field->bounds(), (Rectangle{0, 0, 80, 20}));
    field->setText("ab");
    // Reading the bounds is enough to lay the new text out; no frame is needed.
    EXPECT_EQ(field->bounds(), (Rectangle{0, 0, 20, 10}));
    EXPECT_EQ(field->textBounds().x, 0);
    field->setAutoSize("vertical");
    field->setText("ab cd ef");
    // The width stays at the 20 that the last text left behind, so the words stand below each
    // other and only the height grows.
    EXPECT_EQ(field->bounds(), (Rectangle{0, 0, 20, 30}));
}

struct CountedFont : BitmapFont {
    using BitmapFont::BitmapFont;

    // Counts each layout and then leaves the work to the ordinary font, so the results stay the
    // same.
    float fillTextField(TextField& field, const TextFormat& format) override {
        ++layouts;
        return BitmapFont::fillTextField(field, format);
    }

    int layouts = 0;
};

TEST_F(TextFieldTest, isLaidOutOnceAFrameAndOnlyForChanges) {
    const Ref<CountedFont> font = make<CountedFont>(page(), squares());
    TextField::registerBitmapFont(font, "counted");
    const Ref<TextField> field = addText("abc", 100, 20);
    field->setFontName("counted");
    field->setText("abcd");
    field->setHAlign("left");
    frame();
    EXPECT_EQ(font->layouts, 1);

    // Setting a value again changes nothing, and colour and alpha go into the renderer's tint, so
    // the letters needn't be placed anew.
    field->setText("abcd");
    field->setFontSize(10);
    field->setFontName("counted");
    field->setColor(0xFF0000);
    field->setAlpha(0.5F);
    frame();
    EXPECT_EQ(font->layouts, 1);
    EXPECT_EQ(field->renderer().tint(), (engine::Vec4{1, 0, 0, 0.5F}));

    field->setText("ab");
    // Reading the bounds lays the text out at once, and the frame after it must not do so again.
    EXPECT_EQ(field->textBounds().width, 20);
    frame();
    EXPECT_EQ(font->layouts, 2);
}

TEST_F(TextFieldTest, fontsComeAndGo) {
    const Ref<TextField> field = addText("ab", 100, 20);
    EXPECT_EQ(rows(*field), "ab");
    EXPECT_THROW(field->setFontName("late"), std::invalid_argument);
    field->setText("abc");
    // The name is kept although setting it threw. Until such a font is registered, the field goes
    // on showing its last letters.
    EXPECT_EQ(rows(*field), "ab") << "there is no such font yet";
    TextField::registerBitmapFont(make<BitmapFont>(page(), squares()), "late");
    field->setText("abcd");
    EXPECT_EQ(rows(*field), "abcd");

    TextField::unregisterBitmapFont("late");
    TextField::unregisterBitmapFont("late");
    field->setText("a");
    // Once its font is gone, the field again keeps what it showed last. Unregistering a name twice
    // does no harm.
    EXPECT_EQ(rows(*field), "abcd");
    EXPECT_THROW(make<TextField>(1.0F, 1.0F, "", "late"), std::invalid_argument);
}

TEST_F(TextFieldTest, aTextThatItsFontLacksIsDrawnWholeInTheFallbackFont) {
    const Ref<TextField> field = addText("a", 100, 50);
    const auto shader = [&] {
        // The material is chosen during the layout, so a redraw has to come before reading the
        // shader.
        vertices(*field);
        return field->renderer().material()->shader();
    };
    EXPECT_EQ(shader(), "Scenery/Sprite");
    field->setText("aя");
    EXPECT_EQ(shader(), "Scenery/DynamicFont");
    // Both letters come from the fallback font, also the a that the first font has: a text is
    // drawn with one material.
    EXPECT_EQ(vertices(*field).size(), 8U);
    field->setText("a\tb");  // this font has no tabs
    EXPECT_EQ(shader(), "Scenery/DynamicFont");
    field->setText("b");
    EXPECT_EQ(shader(), "Scenery/Sprite");
}

TEST_F(TextFieldTest, isCutToMasks) {
    const Ref<TextField> field = addText("ab", 100, 50);
    const Ref<Sprite> panel = make<Sprite>();
    panel->setClipRect(Rectangle{0, 0, 50, 50});
    scenery->root()->addChild(panel);
    // Adding the field to the panel takes it away from the root, so it is drawn once, inside the
    // clip rectangle.
    panel->addChild(field);
    frame();
    const std::vector<engine::Drawn> calls = engine::drawn();
    ASSERT_EQ(calls.size(), 2U);
    // The first call writes the mask for the clip rectangle, and the text must test for that same
    // one.
    EXPECT_GT(calls[1].mask, 0);
    EXPECT_EQ(calls[1].mask, calls[0].writtenMask);
}

TEST_F(TextFieldTest, cutsAsPartOfAMask) {
    const Ref<Sprite> mask = make<Sprite>();
    scenery->root()->addChild(mask);
    mask->addChild(addText("ab", 100, 50));
    const Ref<Quad> quad = addQuad();
    quad->setMask(mask.get());
    frame();
    EXPECT_EQ(engine::drawn()[0].writtenMask, 1);
    quad->setMask(nullptr);
    EXPECT_EQ(engine::drawn().size(), 1U);
}

TEST_F(TextFieldTest, textsCanBeDrawnAfterAllElse) {
    const Ref<Sprite> list = make<Sprite>();
    list->enableTextBatch(true);
    scenery->root()->addChild(list);
    for (int i = 0; i < 3; ++i) {
        list->addChild(addText("ab", 100, 50));
        addQuad(*list);
    }
    frame();
    // Texts and quads alternate, which would part them into six draw calls. With the texts held
    // back there is one for all quads and one for all texts.
    EXPECT_EQ(engine::drawn().size(), 2U);
}

TEST_F(TextFieldTest, leavesOutAMissingGlyphWhenThereIsNoFallbackFont) {
    TextField::unregisterBitmapFont(TextField::FALLBACK_FONT, false);
    // The font's letters end at z, so it has no tilde.
    EXPECT_EQ(rows(*addText("a~b", 100, 100)), "ab");
}

}  // namespace
}  // namespace game::display
