/*
 * Tests text editing on two levels: a field on the stage, driven by the player's touches and keys,
 * and the editor alone, without a window. The field tests follow focus, the selection mark and the
 * callbacks that end an edit. The editor tests cover the length limit, line breaks and what each
 * key does to a selected text.
 */
#include <gtest/gtest.h>

#include <functional>

#include "tests/ui/UIFixture.h"
#include "ui/input/TextInputWrapper.h"

namespace game::ui {

namespace {

using engine::Key;

// Both handlers append to one string, so a test can check the order of focus changes and the end
// callback as well as their number.
struct InputStory : Object {
    void hear(display::Event& event) { heard += event.type().text() + " "; }
    void ended() { heard += "ended "; }

    std::string heard;
};

struct TextInputTest : UITest {
    TextInputTest() {
        field->setX(100);
        layers->uiLayer->addChild(field);
        input->addEventListener(TextInputWrapper::FOCUS_CHANGE, {story.get(), &InputStory::hear});
        input->activate();
    }

    // The story and the field have to stay declared before the input, because its initializer uses
    // both and members are initialized in order of declaration.
    Ref<InputStory> story = make<InputStory>();
    Ref<display::TextField> field = make<display::TextField>(300.0F, 50.0F, "Search", "VURodEdar-Azuv", 24.0F);
    Ref<TextInputWrapper> input =
        make<TextInputWrapper>(field.get(), "Search", Delegate<void()>(story.get(), &InputStory::ended), 10, true);
};

TEST_F(TextInputTest, aTapStartsAnEditThatKeysChangeAndReturnEnds) {
    // The drag begins on the field but ends far below it, so it does not count as a tap.
    player.drag({150, 25}, {150, 300});
    EXPECT_FALSE(input->focused());
    player.click({150, 25});
    EXPECT_TRUE(player.game().input().textField());
    EXPECT_EQ(field->text(), "");
    player.type("Анна");
    // With | as the caret: Анна| becomes Анн|а, Backspace gives Ан|а, Home gives |Ана, and typing
    // Д gives Д|Ана.
    player.press(Key::Left);
    player.press(Key::Backspace);
    player.press(Key::Home);
    player.type("Д");
    resize(600, 900);
    EXPECT_EQ(layers->uiLayer->getChildByName("inputTextField")->bounds(), field->bounds());
    player.press(Key::Return);
    EXPECT_EQ(field->text(), "ДАна");
    EXPECT_TRUE(field->visible());
    EXPECT_FALSE(player.game().input().textField());
    EXPECT_EQ(story->heard, "onFocusChange onFocusChange ended ");
}

TEST_F(TextInputTest, aSelectedTextIsMarkedUntilTypingReplacesIt) {
    input->startInput();
    player.type("old");
    const display::DisplayObject& mark = *layers->uiLayer->getChildByName("selection");
    EXPECT_FALSE(mark.visible());
    player.press(Key::SelectAll);
    EXPECT_TRUE(mark.visible());
    // A tap inside the field drops the selection without ending the edit. The text has to be
    // selected again, or typing would add to "old" instead of replacing it.
    player.click({150, 25});
    EXPECT_FALSE(mark.visible());
    player.press(Key::SelectAll);
    player.type("new");
    EXPECT_FALSE(mark.visible());
    EXPECT_EQ(field->text(), "new");
}

TEST_F(TextInputTest, aTouchElsewhereEndsTheEditAndDeactivatingEndsItSilently) {
    // Kept for the whole test, so the touch elsewhere has to end the edit even while a blocker is
    // up.
    const Blocker veil = BlockerManager::getInstance().createBlocker();
    input->startInput();
    player.click({700, 500});
    EXPECT_FALSE(input->focused());
    input->startInput();
    // Clears what the first edit reported, so that the final check covers deactivate alone.
    story->heard.clear();
    input->deactivate();
    EXPECT_TRUE(field->visible() && !input->focused());
    EXPECT_EQ(story->heard, "");
}

TEST(TextEditor, theLimitCountsUnitsAndNeverSplitsACharacter) {
    // The emoji takes two UTF-16 units, so with three letters it needs 5. At a limit of 4 it is
    // dropped whole, and the d after it is not moved up into the free place.
    EXPECT_EQ(TextEditor("abc\U0001F600d", 4, true).text(), "abc");
    EXPECT_EQ(TextEditor("abc\U0001F600d", 5, true).text(), "abc\U0001F600");
    EXPECT_EQ(TextEditor("a\r\nb", 9, true).text(), "ab");
    EXPECT_EQ(TextEditor("a\r\nb", 9, false).text(), "a\nb");
}

TEST(TextEditor, aSelectedTextIsReplacedOrErasedAsAWholeOrLeft) {
    struct Case {
        const char* what;
        std::function<void(TextEditor&)> key;
        const char* result;
    };
    for (const Case& row :
         {Case{"a letter", [](TextEditor& editor) { editor.insert("x"); }, "x|"},
          Case{"nothing typed", [](TextEditor& editor) { editor.insert(""); }, "abc|"},
          Case{"Return in a single line", [](TextEditor& editor) { editor.insert("\n"); }, "abc|"},
          Case{"Backspace", &TextEditor::eraseBeforeCaret, "|"}, Case{"Delete", &TextEditor::eraseAfterCaret, "|"},
          Case{"Left", [](TextEditor& editor) { editor.moveCaret(-1); }, "|abc"},
          Case{"Right", [](TextEditor& editor) { editor.moveCaret(1); }, "abc|"},
          Case{"End", &TextEditor::moveCaretToEnd, "abc|"}}) {
        // The text already fills the limit of 3, so the letter x fits only if the selection is
        // removed before the limit is applied.
        TextEditor editor("abc", 3, true);
        editor.selectAll();
        row.key(editor);
        // The bar marks the caret. Left goes to the start of the selection, giving |abc, where a
        // single step back from the end would give ab|c.
        EXPECT_EQ(editor.textWith("|"), row.result) << row.what;
    }
}

}  // namespace

}  // namespace game::ui
