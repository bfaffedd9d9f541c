/*
 * Plays single moves against different sets of goals and checks whether the field calls them a
 * success. What counts is a counter change between startMove and endMove that brings a goal
 * nearer, and the answer holds until the next move starts.
 */
#include <gtest/gtest.h>

#include "match3/explosions/SuccessfulActionController.h"
#include "platform/base/Json.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

TEST(SuccessfulActionController, aMoveAchievesSomethingWhenItBringsAGoalNearer) {
    constexpr const char* STONES = R"([{"type": "moves", "count": 9}, {"type": "stone", "stone": "red", "count": 5}])";
    constexpr const char* WATER = R"([{"type": "water", "count": 5}])";
    constexpr const char* BOSS = R"([{"type": "boss_fight", "count": 50},
                                     {"type": "stone", "stone": "red", "count": 5, "damage": 2}])";
    const struct {
        const char* goals;
        // The counter that changes, which needn't be named like the goal: water is served by
        // water_destroy, not by water. With a boss_fight goal, red isn't enough, although it is
        // listed as a goal too.
        const char* key;
        int change;
        bool success;
    } cases[] = {{STONES, "red", 1, true},          {STONES, "blue", 1, false}, {STONES, "move_count", 1, false},
                 {WATER, "water_destroy", 1, true}, {WATER, "water", 1, false}, {BOSS, "red", 1, false},
                 {BOSS, "boss_fight", 2, true}};
    for (const auto& [goals, key, change, success] : cases) {
        TestBoard board({"R"});
        GameField& field = board.field();
        field.setRequirements(parseRequirements(readJson(goals)->items()));
        // Set before the move starts, so these values are no progress of the move.
        field.getCounter()->setCounterValue("water", 8);
        field.getCounter()->mode = "modeMoves";
        field.getCounter()->setCounterValue("has_moves", 9);
        field.endMove();
        EXPECT_FALSE(field.actionSuccess());
        field.startMove();
        field.getCounter()->addCounterValue(key, change);
        field.endMove();
        EXPECT_EQ(field.actionSuccess(), success) << key << change;
        field.startMove();
        EXPECT_FALSE(field.actionSuccess());
    }
}

}  // namespace game::match3
