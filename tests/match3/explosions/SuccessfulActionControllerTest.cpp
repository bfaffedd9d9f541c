#include <gtest/gtest.h>

#include "match3/explosions/SuccessfulActionController.h"
#include "tests/match3/TestBoard.h"

namespace game::match3 {

TEST(SuccessfulActionController, aMoveAchievesSomethingWhenAGoalsCounterChanges) {
    const struct {
        const char* key;
        int change;
        bool success;
    } cases[] = {{"ice", 1, true}, {"ice", -1, true}, {"water", 1, false}, {"water", -1, true}, {"puddle", 1, false}};
    for (const auto& [key, change, success] : cases) {
        TestBoard board({"R"});
        GameField& field = board.field();
        field.setRequirements({std::make_shared<LevelRequirement>(Value::map({{"type", "ice"}})),
                               std::make_shared<LevelRequirement>(Value::map({{"type", "water"}}))});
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
