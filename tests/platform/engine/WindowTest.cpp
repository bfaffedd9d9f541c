/*
 * Feeds made-up SDL events to an engine that draws offscreen and checks what the game sees of
 * them. Events are queued first, then `runFrame` takes them in, and a `Watch` component looks at
 * the input during that frame, as game code would. Other tests go through SDL directly, to resize
 * the window, close it, or open one where there is no display.
 */
#include <SDL.h>
#include <gmock/gmock.h>

#include "platform/engine/Engine.h"
#include "platform/engine/Input.h"
#include "platform/engine/Screen.h"
#include "platform/engine/Window.h"
#include "tests/support/FreshFolder.h"

namespace game::engine {
namespace {

using testing::ElementsAre;
using testing::Field;

class WindowTest : public testing::Test {
protected:
    // SDL copies the event into its queue, so a local one will do.
    static void push(SDL_Event event) { SDL_PushEvent(&event); }

    static void finger(uint32_t type, SDL_FingerID id, float x, float y) {
        SDL_Event event{};
        event.tfinger.type = type;
        event.tfinger.fingerId = id;
        event.tfinger.x = x;
        event.tfinger.y = y;
        push(event);
    }

    static void key(uint32_t type, SDL_Keycode code, uint16_t modifiers = KMOD_NONE) {
        SDL_Event event{};
        event.key.type = type;
        event.key.keysym.sym = code;
        event.key.keysym.mod = modifiers;
        push(event);
    }

    // The order of these three matters: the engine is built with the folder's path, and `input`
    // refers into the engine. They are destroyed the other way round, so the folder outlasts the
    // engine.
    test::FreshFolder folder;
    Engine engine{{.width = 400, .height = 200, .offscreen = true, .dataFolder = folder.path()}};
    Input& input = engine.input();
};

// Calls a function from its `update`, which puts the test's look at the input inside the frame.
class Watch : public Component {
public:
    explicit Watch(std::function<void()> look) : _look(std::move(look)) {}
    void update() override { _look(); }

private:
    std::function<void()> _look;
};

TEST_F(WindowTest, fingersAreNumberedFromZeroAndMeasuredFromTheBottomLeft) {
    std::vector<std::vector<TouchRecord>> seen;
    engine.add(make<Watch>([&] { seen.push_back(input.touches()); }));

    // SDL gives positions as fractions from the top left. In a window of 400 by 200, (0.5, 0.25)
    // becomes x = 200 and y = (1 - 0.25) * 200 = 150.
    finger(SDL_FINGERDOWN, 900, 0.5F, 0.25F);
    finger(SDL_FINGERDOWN, 77, 0, 1);
    engine.runFrame(0.1);
    finger(SDL_FINGERUP, 900, 0.5F, 0.25F);
    engine.runFrame(0.1);
    finger(SDL_FINGERDOWN, 12, 1, 0);
    engine.runFrame(0.1);

    const auto touch = [](int id, Vec2 position, TouchPhase phase) {
        return AllOf(Field(&TouchRecord::id, id), Field(&TouchRecord::position, position),
                     Field(&TouchRecord::phase, phase));
    };
    EXPECT_THAT(seen[0], ElementsAre(touch(0, {200, 150}, TouchPhase::Began), touch(1, {0, 0}, TouchPhase::Began)));
    EXPECT_THAT(seen[1],
                ElementsAre(touch(0, {200, 150}, TouchPhase::Ended), touch(1, {0, 0}, TouchPhase::Stationary)));
    // Finger 900 was number 0 and has been lifted, so the new finger 12 gets that number. The list
    // keeps the order of arrival, which puts 1 before 0.
    EXPECT_THAT(seen[2],
                ElementsAre(touch(1, {0, 0}, TouchPhase::Stationary), touch(0, {400, 200}, TouchPhase::Began)));
}

TEST_F(WindowTest, theClickThatBringsItToTheFrontCounts) {
    // The fallback is false, so this holds when the hint has been set, which the test itself
    // doesn't do.
    EXPECT_TRUE(SDL_GetHintBoolean(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, SDL_FALSE));
}

TEST_F(WindowTest, theBackKeyOfAPhoneIsEscape) {
    bool pressed = false;
    engine.add(make<Watch>([&] { pressed = input.wentDown(Key::Escape); }));
    key(SDL_KEYDOWN, SDLK_AC_BACK);
    engine.runFrame(0.1);
    EXPECT_TRUE(pressed);
}

TEST_F(WindowTest, aLetterIsAShortcutOnlyWithCtrl) {
    bool selects = false;
    engine.add(make<Watch>([&] { selects = input.wasStruck(Key::SelectAll); }));
    // No key-up comes between the two rounds, and the second press still counts as a stroke.
    for (const uint16_t modifiers : {KMOD_NONE, KMOD_RCTRL}) {
        key(SDL_KEYDOWN, SDLK_a, modifiers);
        engine.runFrame(0.1);
        EXPECT_EQ(selects, modifiers == KMOD_RCTRL);
    }
}

TEST_F(WindowTest, pastesByTheLetterInEachLayout) {
    // SDL's code for a letter key is the letter's Unicode code point.
    constexpr SDL_Keycode CYRILLIC_EM = 0x43C;
    SDL_SetClipboardText("pasted");
    input.startTextInput({});
    std::string typed;
    engine.add(make<Watch>([&] { typed = input.typedText(); }));
    // A Latin letter decides wherever its key lies: "v" pastes from the place of the period, and
    // "k" on the place of V doesn't. The Cyrillic letter can't be a "v", so there the place
    // decides.
    for (const auto& [letter, place, isPasted] : {std::tuple{SDL_Keycode{SDLK_v}, SDL_SCANCODE_V, true},
                                                  {SDLK_v, SDL_SCANCODE_PERIOD, true},  // Dvorak
                                                  {SDLK_k, SDL_SCANCODE_V, false},
                                                  {CYRILLIC_EM, SDL_SCANCODE_V, true}}) {
        SDL_Event event{};
        event.key.type = SDL_KEYDOWN;
        event.key.keysym = {.scancode = place, .sym = letter, .mod = KMOD_LCTRL, .unused = 0};
        push(event);
        engine.runFrame(0.1);
        EXPECT_EQ(typed, isPasted ? "pasted" : "") << letter << " at " << place;
    }
}

TEST_F(WindowTest, theScreenFollowsTheWindowAndTheWindowTheScreen) {
    SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), 300, 500);
    engine.runFrame(0.1);
    EXPECT_EQ(engine.screen().width(), 300);
    EXPECT_EQ(engine.screen().orientation(), Orientation::Portrait);

    // The other direction: a size set on the screen reaches the window with the next frame.
    engine.screen().setSize(640, 320);
    engine.runFrame(0.1);
    int width = 0;
    SDL_GL_GetDrawableSize(SDL_GL_GetCurrentWindow(), &width, nullptr);
    EXPECT_EQ(width, 640);
    EXPECT_EQ(engine.screen().height(), 320);
}

TEST_F(WindowTest, closingItEndsTheRun) {
    // Queued before the run starts. There is nothing to expect but that `run` returns; otherwise
    // the test would hang.
    push({.type = SDL_QUIT});
    engine.run();
}

// Stands outside the fixture, whose offscreen engine would open without a display.
TEST(WindowWithoutADisplay, saysHowToDrawWithoutOne) {
    const char* display = std::getenv("DISPLAY");
    // A copy, because `setenv` may invalidate what `getenv` returned. The pointer serves
    // afterwards just to tell whether the variable was set.
    const std::string kept = display ? display : "";
    setenv("DISPLAY", ":nowhere", 1);
    try {
        Engine engine{{}};
        ADD_FAILURE() << "opened a window on " << SDL_GetCurrentVideoDriver();
    } catch (const std::runtime_error& error) {
        EXPECT_THAT(error.what(), testing::HasSubstr("SDL_VIDEODRIVER=offscreen"));
    }
    // An unset variable is removed again, since an empty one is not the same.
    display ? setenv("DISPLAY", kept.c_str(), 1) : unsetenv("DISPLAY");
}

}  // namespace
}  // namespace game::engine
