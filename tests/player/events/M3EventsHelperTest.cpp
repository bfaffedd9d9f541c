#include <gtest/gtest.h>

#include "player/events/M3EventsHelper.h"
#include "tests/support/LogLines.h"

namespace game::player {
namespace {

TEST(M3EventsHelper, TranslatesGoalNamesIntoLevelGoals) {
    test::LogLines log;
    const struct {
        const char *name, *type, *key;
        size_t effects = 0;
        bool allOnTheField = false;
    } cases[] = {{"effect_vertical", "bonus", "line", 2},
                 {"line", "bonus", "line", 2},
                 {"generate_effect_bomb", "bonus", "bomb", 1},
                 {"lineBomb", "bonus_bonus", "lineBomb"},
                 {"destroySand", "blocker", "destroySand", 0, true},
                 {"water", "water", "water", 0, true},
                 {"red", "stone", "red"},
                 {"rune_eye", "rune", "rune_eye"}};
    for (const auto& c : cases) {
        SCOPED_TRACE(c.name);
        const auto goal = M3EventsHelper::getLevelRequirementByGoalName(c.name, 7);
        EXPECT_EQ(goal->getType(), c.type);
        EXPECT_EQ(goal->getKey(), c.key);
        EXPECT_EQ(goal->effects ? goal->effects->size() : 0, c.effects);
        EXPECT_EQ(goal->allOnTheField, c.allOnTheField);
        EXPECT_EQ(goal->count, 7);
    }
    EXPECT_EQ(M3EventsHelper::getLevelRequirementByGoalName("moon", 1, true)->getType(), "empty");
    EXPECT_EQ(log.takeErrors(), "");
    M3EventsHelper::getLevelRequirementByGoalName("moon", 1);
    EXPECT_NE(log.takeErrors().find("cant translate Goal's name 'moon'"), std::string::npos);
}

}  // namespace

}  // namespace game::player
