/*
 * Feeds touches, mouse states, keys and text to an Input and checks what a game reads from it
 * frame by frame. The touch and mouse tests set several states before the first frame ends;
 * frames() then looks and calls endFrame() in turn, so that each value seen belongs to one frame.
 * The key test ends its frames itself, and the text test stays within one.
 */
#include <gmock/gmock.h>

#include "platform/engine/Input.h"

namespace game::engine {
namespace {

/// What each of the next frames sees, until nothing happens any more.
template <class T>
std::vector<T> frames(Input& input, size_t count, T (*look)(const Input&)) {
    std::vector<T> seen;
    for (size_t i = 0; i < count; ++i) {
        // Looking comes before endFrame(), so the first entry already shows what was set and the
        // last endFrame() has no witness.
        seen.push_back(look(input));
        input.endFrame();
    }
    return seen;
}

TEST(Input, aQuickTouchBetweenTwoFramesIsSeenAsBegunMovedAndEnded) {
    Input input;
    input.setTouch({.id = 0, .position = {5, 5}, .phase = TouchPhase::Began});
    input.setTouch({.id = 0, .position = {9, 5}, .phase = TouchPhase::Moved});
    input.setTouch({.id = 0, .position = {9, 5}, .phase = TouchPhase::Ended});
    // Id 0 begins again while its earlier end is still unread. The two touches must not merge: x
    // goes 5, 9, 9, 1, and the fifth frame repeats 1 as Stationary.
    input.setTouch({.id = 0, .position = {1, 1}, .phase = TouchPhase::Began});

    using Seen = std::pair<TouchPhase, float>;
    const auto seen = frames<Seen>(
        input, 5, [](const Input& now) -> Seen { return {now.touches().at(0).phase, now.touches().at(0).position.x}; });
    EXPECT_THAT(seen,
                testing::ElementsAre(Seen{TouchPhase::Began, 5}, Seen{TouchPhase::Moved, 9}, Seen{TouchPhase::Ended, 9},
                                     Seen{TouchPhase::Began, 1}, Seen{TouchPhase::Stationary, 1}));
}

TEST(Input, aClickBetweenTwoFramesIsSeenWhereItWasMade) {
    Input input;
    input.setMouse({5, 5}, false);
    input.setMouse({5, 5}, true);
    // The pointer has moved on before any frame saw the press, yet the first frame must still
    // report it at 5.
    input.setMouse({90, 5}, true);
    input.setMouse({90, 5}, false);

    using Seen = std::pair<bool, float>;
    const auto seen =
        frames<Seen>(input, 3, [](const Input& now) -> Seen { return {now.isMouseDown(), now.mousePosition().x}; });
    EXPECT_THAT(seen, testing::ElementsAre(Seen{true, 5}, Seen{true, 90}, Seen{false, 90}));
}

TEST(Input, keysGoDownOnceAndStrikeAgainWhileHeld) {
    Input input;
    input.press(Key::Backspace);
    EXPECT_TRUE(input.wentDown(Key::Backspace));
    input.endFrame();
    // A second press without a release strikes again but doesn't count as going down. The strike
    // is over after endFrame(), while isDown() stays true.
    input.press(Key::Backspace);
    EXPECT_FALSE(input.wentDown(Key::Backspace));
    EXPECT_TRUE(input.wasStruck(Key::Backspace));
    input.endFrame();
    EXPECT_TRUE(input.isDown(Key::Backspace));
    EXPECT_FALSE(input.wasStruck(Key::Backspace));
}

TEST(Input, textComesOnlyWhileAFieldWantsIt) {
    Input input;
    // Dropped, since startTextInput() comes later; typedText() below holds only the character
    // typed after it.
    input.type("lost");
    input.startTextInput({});
    input.compose("ni");
    EXPECT_EQ(input.composedText(), "ni");
    input.type("你");
    EXPECT_EQ(input.typedText(), "你");
    EXPECT_EQ(input.composedText(), "");
}

}  // namespace
}  // namespace game::engine
