/*
 * Drives the downtime controller with advanceTime and simulated touches, and checks whom it tells
 * of idleness and of its end. Listeners bring a pair of callbacks and a time of their own, while
 * the current state is told by its inactiveTimeout. The controller is one shared instance, so the
 * constructor hands it the states of each test's own game first.
 */
#include <gmock/gmock.h>

#include "display/drawing/Quad.h"
#include "display/tree/Scenery.h"
#include "flow/DowntimeController.h"
#include "player/GameEvent.h"
#include "player/M3Repository.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::flow {
namespace {

using player::GameEvent;
using player::M3Repository;
using testing::ElementsAre;
using testing::IsEmpty;

struct DowntimeControllerTest : testing::Test {
    DowntimeControllerTest() {
        // Covers the point {50, 50}, so that the clicks there have something to hit.
        display::Scenery::current->root()->addChild(make<display::Quad>(500.F, 500.F, 0U));
        controller.initialise(game.states);
    }

    DowntimeController::Callback note(const char* what) {
        return DowntimeController::Callback::closure(owner.get(), [this, what] { told.emplace_back(what); });
    }

    test::HeadlessPlayer game;
    DowntimeController& controller = DowntimeController::getInstance();
    Ref<Object> owner = make<Object>();
    std::vector<std::string> told;
};

TEST_F(DowntimeControllerTest, listenersHearOfIdlenessOnceAndOfTheNextTouch) {
    controller.addListener(note("active"), note("inactive"), 10);
    test::HeardEvents events(M3Repository::getInstance().eventDispatcher(), {GameEvent::ACTIVITY_USER});
    controller.advanceTime(10);
    EXPECT_THAT(told, IsEmpty());
    controller.advanceTime(4);
    EXPECT_TRUE(controller.isGameActive());
    controller.advanceTime(1);
    // Moving the mouse doesn't end the idleness; the game stays inactive until the click.
    game.player().moveMouse({50, 50});
    EXPECT_FALSE(controller.isGameActive());
    EXPECT_THAT(told, ElementsAre("inactive"));

    game.player().click({50, 50});
    EXPECT_TRUE(controller.isGameActive());
    EXPECT_THAT(told, ElementsAre("inactive", "active"));
    EXPECT_THAT(events.take(), testing::Contains("activityUser"));
}

TEST_F(DowntimeControllerTest, theStateIsToldAfterEachOfItsTimeoutsButOnlyWhileItIsActive) {
    test::ScriptedStates::State& state = game.states.state;
    state.inactiveTimeout = 180;
    state.isActive = false;
    controller.advanceTime(500);
    state.isActive = true;
    for (int minute = 0; minute < 8; ++minute) {
        controller.advanceTime(60);
    }
    M3Repository::getInstance().eventDispatcher().dispatchEvent(GameEvent(GameEvent::TRACK_ACTIVITY));
    // The 500 seconds before told nothing. The 480 after them hold two timeouts of 180 but not a
    // third, and the event ends the idleness without a touch.
    EXPECT_THAT(state.told, ElementsAre("idle", "idle", "back"));
}

TEST_F(DowntimeControllerTest, aListenerMayRemoveItselfWhileItIsCalled) {
    DowntimeController::Callback once;
    // Removing by the second callback takes "removed" along, so the click tells nothing. The
    // listener behind it must still get its turn.
    once = DowntimeController::Callback::closure(owner.get(), [&] { controller.removeListener({}, once); });
    controller.addListener(note("removed"), once, 1);
    controller.addListener({}, note("second"), 1);
    controller.advanceTime(2);
    game.player().click({50, 50});
    EXPECT_THAT(told, ElementsAre("second"));
}

}  // namespace
}  // namespace game::flow
