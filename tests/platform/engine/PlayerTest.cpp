/*
 * Drives a whole game through test::Player and checks that simulated input and time reach it. The
 * first test adds a Witness, whose update() turns changes of the input into lines of text that can
 * be compared in order. The second starts a task and lets the player wait for it on the game's
 * clock.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "platform/engine/Clock.h"
#include "platform/engine/Tasks.h"
#include "tests/support/Player.h"

namespace game::engine {
namespace {

using testing::ElementsAre;

/// Notes the input that a component sees.
class Witness : public Component {
public:
    explicit Witness(const Input& input) : _input(input) {}

    void update() override {
        // Notes only changes of the button, so holding it adds nothing however many frames pass.
        if (_input.isMouseDown() != _wasDown) {
            _wasDown = _input.isMouseDown();
            note(_wasDown ? "down" : "up", _input.mousePosition());
        }
        for (const TouchRecord& touch : _input.touches()) {
            // A resting finger is reported in each frame; without this the notes would depend on
            // the number of frames.
            if (touch.phase != TouchPhase::Stationary) {
                note(fmt::format("finger {} {}", touch.id, static_cast<int>(touch.phase)), touch.position);
            }
        }
    }

    std::vector<std::string> seen;

private:
    void note(std::string_view what, Vec2 where) { seen.push_back(fmt::format("{} {},{}", what, where.x, where.y)); }

    const Input& _input;
    bool _wasDown = false;
};

TEST(Player, isSeenByTheGame) {
    test::Player player({.width = 100, .height = 100, .recording = true});
    const Ref<Witness> witness = make<Witness>(player.game().input());
    player.game().add(witness);

    player.drag({10, 10}, {20, 40});
    // The player counts y from the top and the game from the bottom: 100 - 10 = 90. Emptying the
    // notes keeps the drag out of the next expectation.
    EXPECT_THAT(std::exchange(witness->seen, {}), ElementsAre("down 10,90", "up 20,60"));

    player.touch({1, 1});
    player.touch({5, 5}, 1);
    player.touch({2, 2});
    player.lift();
    EXPECT_THAT(witness->seen, ElementsAre("finger 0 0 1,99", "finger 1 0 5,95", "finger 0 1 2,98", "finger 0 3 2,98"));
}

TEST(Player, waitsOnTheGamesOwnClock) {
    test::Player player;
    bool isOver = false;
    // The coroutine reaches isOver through the lambda object, which therefore needs a name: a
    // temporary would be gone before the hour is over.
    const auto anHour = [&]() -> Task {
        co_await seconds(3600);
        isOver = true;
    };
    player.game().tasks().start(nullptr, anHour());
    EXPECT_FALSE(player.waitFor([&] { return isOver; }));
    EXPECT_TRUE(player.waitFor([&] { return isOver; }, 3600));
    // The second wait stops as soon as the task is done, and the time of the first one counts
    // towards the hour.
    EXPECT_NEAR(player.game().clock().sinceStart(), 3600, 0.1);
}

}  // namespace
}  // namespace game::engine
