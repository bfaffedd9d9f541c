/*
 * Takes and returns named locks on the player's input and records the events sent on the way. The
 * board becomes free when the last lock is gone, and the field's active flag follows.
 */
#include <gmock/gmock.h>

#include "match3/board/InteractionController.h"
#include "match3/board/M3GameEvent.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

TEST(InteractionController, theBoardIsFreeWhenEveryLockIsTakenBack) {
    TestBoard board({"RGB"});
    InteractionController& input = board.get<InteractionController>();
    std::vector<std::string> told;
    for (const char* type : {M3GameEvent::ACTIVATE_INTERACTION, M3GameEvent::DEACTIVATE_INTERACTION}) {
        board.get<events::EventDispatcher>().addEventListener(
            type, events::Listener::closure(&input, [&](events::Event& event) { told.push_back(event.type()); }));
    }

    input.lock("BOOSTER");
    input.lock("CAMERA");
    input.unlock("BOOSTER");
    EXPECT_TRUE(input.isLocked());
    // CAMERA is still held here. Unlocking with FORCE_ALL clears it although that name was not
    // locked, and this is the first event heard: taking BOOSTER and CAMERA sent none.
    input.unlock("FORCE_ALL");
    EXPECT_TRUE(board.field().active);
    EXPECT_THAT(told, testing::ElementsAre(M3GameEvent::ACTIVATE_INTERACTION));

    // Locking under FORCE_ALL, in contrast, does announce the deactivation, and unlocking DEFAULT
    // is enough to end it.
    input.lock("FORCE_ALL");
    EXPECT_FALSE(board.field().active);
    input.unlock("DEFAULT");
    EXPECT_THAT(told, testing::ElementsAre(M3GameEvent::ACTIVATE_INTERACTION, M3GameEvent::DEACTIVATE_INTERACTION,
                                           M3GameEvent::ACTIVATE_INTERACTION));
}

}  // namespace game::match3
