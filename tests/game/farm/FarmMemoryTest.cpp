#include <gtest/gtest.h>

#include "farm/field/buildings/walkers.h"
#include "tests/game/farm/FarmGame.h"
#include "tests/support/heap.h"

namespace game::test {

namespace {

/// The field's tick and the other timers do allocate, a few times a second.
TEST(FarmMemory, aStillFarmAllocatesNothingBetweenItsTicks) {
    FarmGame game;
    for (const Ref<farm::BuilderObjectBase>& object : std::vector(FarmGame::field().allObjects())) {
        if (std::dynamic_pointer_cast<farm::TestChicken>(object)) {
            FarmGame::field().removeObject(*object);  // it would walk about at random
        }
    }
    game.player().seconds(3);
    int allocatingFrames = 0;
    for (int frame = 0; frame < 120; ++frame) {
        const size_t before = allocationCount();
        game.player().frames();
        allocatingFrames += allocationCount() > before;
    }
    EXPECT_LT(allocatingFrames, 15);
}

TEST(FarmMemory, tenVisitsLeaveItWhereTheSecondLeftIt) {
    FarmGame game(FarmGame::Outside);
    std::vector<double> heap;
    for (int visit = 0; visit < 10; ++visit) {
        game.enter();
        game.leave();
        heap.push_back(static_cast<double>(heapInUse()));
    }
    EXPECT_LT(heap[9], heap[1] * 1.02);
}

}  // namespace

}  // namespace game::test
