#include <gtest/gtest.h>

#include "tests/ui/UIFixture.h"
#include "ui/input/TextInputWrapper.h"

namespace game::ui {

namespace {

using engine::Key;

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

    Ref<InputStory> story = make<InputStory>();
    Ref<display::TextField> field = make<display::TextField>(300.0F, 50.0F, "Search", "VURodEdar-Azuv", 24.0F);
    Ref<TextInputWrapper> input =
        make<TextInputWrapper>(field.get(), "Search", Delegate<void()>(story.get(), &InputStory::ended), 10, true);
};

TEST_F(TextInputTest, aTapStartsAnEditThatKeysChangeAndReturnEnds) {
    player.drag({150, 25}, {150, 300});
    EXPECT_FALSE(input->focused());
    player.click({150, 25});
    EXPECT_TRUE(player.game().input().textField());
    EXPECT_EQ(field->text(), "");
    player.type("Анна");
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

TEST_F(TextInputTest, aTouchElsewhereEndsTheEditAndDeactivatingEndsItSilently) {
    const Blocker veil = BlockerManager::getInstance().createBlocker();
    input->startInput();
    player.click({700, 500});
    EXPECT_FALSE(input->focused());
    input->startInput();
    story->heard.clear();
    input->deactivate();
    EXPECT_TRUE(field->visible() && !input->focused());
    EXPECT_EQ(story->heard, "");
}

TEST(TextEditor, theLimitCountsUnitsAndNeverSplitsACharacter) {
    EXPECT_EQ(TextEditor("abc\U0001F600d", 4, true).text(), "abc");
    EXPECT_EQ(TextEditor("abc\U0001F600d", 5, true).text(), "abc\U0001F600");
    EXPECT_EQ(TextEditor("a\r\nb", 9, true).text(), "ab");
    EXPECT_EQ(TextEditor("a\r\nb", 9, false).text(), "a\nb");
}

}  // namespace

}  // namespace game::ui
