/*
 * Checks how a goal of a level is read from JSON and what it answers about itself: its name, its
 * growing count, its likeness to other goals and the settings of a boss. Reading fills in defaults
 * and converts old values, and settings that cannot be used end in an exception. The last test
 * takes parsed goals on to the validation that a level has to pass.
 */
#include <gtest/gtest.h>

#include <stdexcept>

#include "match3/board/StoneEffect.h"
#include "match3/goals/BossSettings.h"
#include "match3/goals/RequirementCheckers.h"
#include "platform/base/Json.h"

namespace game::match3 {

namespace {

LevelRequirement goal(std::string_view json) {
    return LevelRequirement(readJson(json).value());
}

LevelRequirements goals(std::string_view json) {
    return parseRequirements(readJson(json)->items());
}

}  // namespace

TEST(LevelRequirement, isNamedByItsMostGeneralKnownName) {
    EXPECT_EQ(goal(R"({"type": "stone", "stone": "red"})").name(), "red");
    EXPECT_EQ(goal(R"({"type": "blocker", "subType": "destroySand"})").name(), "destroySand");
    // The stone comes before the subtype. The type alone is no name, so the last goal has none.
    EXPECT_EQ(goal(R"({"type": "bonus", "stone": "bomb", "subType": "any"})").name(), "bomb");
    EXPECT_EQ(goal(R"({"type": "milk"})").name(), std::nullopt);
}

TEST(LevelRequirement, growsDuringPlay) {
    LevelRequirement red = goal(R"({"type": "stone", "count": 10, "priority": 2.9, "goal": "win"})");
    red.addCountAdd(3);
    red.addCountAdd(3);
    // Both additions count, 10 + 3 + 3 = 16, and they raise the start count as well. The reset
    // goes back to the 10 that was read.
    EXPECT_EQ(red.getCount(), 16);
    EXPECT_EQ(red.getStartCount(), 16);
    red.addCountReset();
    EXPECT_EQ(red.getCount(), 10);
    // A fraction is cut off and not rounded: 2.9 becomes 2.
    EXPECT_EQ(red.priority, 2);
    EXPECT_FALSE(red.isGoalFail());
    EXPECT_TRUE(goal(R"({"goal": "fail"})").isGoalFail());
}

TEST(LevelRequirement, isTheSameWithoutItsBonusesButNotWithOthers) {
    const LevelRequirement any = goal(R"({"type": "bonus"})");
    const LevelRequirement line = goal(R"({"type": "bonus", "effects": [{"id": "effect_vertical", "name": "x"}]})");
    const LevelRequirement bomb = goal(R"({"type": "bonus", "effects": [{"name": "effect_bomb"}]})");
    // When an effect has both an id and a name, the id decides.
    EXPECT_EQ(line.effects->front(), StoneEffect::VERTICAL);
    // The goal on the right names no effects, so they are not compared. Two goals that both name
    // effects must agree in them.
    EXPECT_TRUE(line.isSame(any));
    EXPECT_FALSE(line.isSame(bomb));
    EXPECT_FALSE(any.isSame(goal(R"({"type": "bonus", "subType": ""})")));
}

TEST(LevelRequirement, theFirstGoalThatHasAStartTextDecides) {
    const auto textOf = [](std::string_view json) { return LevelRequirement::getTxtIdByRequirements(goals(json)); };
    // A plain stone goal has no start text and is passed over, so ice decides and fish is not
    // looked at. An empty list falls back to the general text.
    EXPECT_EQ(textOf(R"([{"type": "stone"}, {"type": "ice"}, {"type": "fish"}])"), "ice_start");
    EXPECT_EQ(textOf(R"([{"type": "stone", "stone": "motion"}, {"type": "ice"}])"), "motion_start");
    EXPECT_EQ(textOf("[]"), "collect_start");
}

TEST(LevelRequirement, readsItsBossFromAMapOrFromText) {
    const char* settings =
        R"({"moveSpawn": 0, "maxActiveTacks": null, "animations": ["hits.swf"], "requirements": [{"type": "ice"}]})";
    // The settings come as text here and as a map in the next check, and both forms must read
    // alike.
    const LevelRequirement fight(Value::map({{"bossSettings", settings}}));
    EXPECT_EQ(LevelRequirement(Value::map({{"bossSettings", readJson(settings).value()}})).bossSettings->moveSpawn,
              BossSettings::NEVER);
    // A moveSpawn of 0 means never, and null for maxActiveTacks gives the default of 4. The name
    // of an animation changes its ending from swf to zip.
    EXPECT_EQ(fight.bossSettings->moveSpawn, BossSettings::NEVER);
    EXPECT_EQ(fight.bossSettings->maxActiveTacks, 4);
    EXPECT_EQ(fight.bossSettings->animations, std::vector<std::string>{"hits.zip"});
    EXPECT_EQ(fight.bossSettings->requirements.front()->getType(), "ice");
    // Text that is no map, a plain number, and animation paths that climb out of their folder or
    // start at the root are refused on reading.
    for (const char* wrong : {R"({"bossSettings": "no map"})", R"({"bossSettings": 5})",
                              R"({"bossSettings": {"animations": ["../../secret"]}})",
                              R"({"bossSettings": {"animations": ["/etc/hits"]}})"}) {
        EXPECT_THROW(goal(wrong), std::invalid_argument) << wrong;
    }
}

TEST(LevelRequirement, aLevelWithAGoalThatNobodyCanJudgeIsRefused) {
    EXPECT_NO_THROW(RequirementCheckers::validate(goals(R"([{"type": "moves"}, {"type": "blocker"}])")));
    // Refused are a type without a checker, a goal without a type, and a boss without usable goals
    // of his own. The goals inside the boss settings are examined too, as the last entry shows.
    for (const char* wrong : {R"([{"type": "moves"}, {"type": "stone_count"}])", R"([{"count": 3}])",
                              R"([{"type": "boss_ai"}])", R"([{"type": "boss_ai", "bossSettings": {}}])",
                              R"([{"type": "boss_ai", "bossSettings": {"requirements": [{"type": "?"}]}}])"}) {
        EXPECT_THROW(RequirementCheckers::validate(goals(wrong)), std::invalid_argument) << wrong;
    }
}

}  // namespace game::match3
