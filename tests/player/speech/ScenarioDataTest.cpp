#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "player/config/GameConfig.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::player {
namespace {

using test::json;

/// "LEFT|RIGHT" for each line.
std::vector<std::string> sidesOf(const ScenarioData& speech) {
    std::vector<std::string> sides;
    for (const auto& [act, steps] : speech.speakArrayByAct) {
        for (const ScenarioStepItem& step : steps) {
            sides.push_back(step.text("characterLeft") + "|" + step.text("characterRight"));
        }
    }
    return sides;
}

TEST(ScenarioData, everyLineListsAllWhoSpeakUntilItsSideIsCleared) {
    const ScenarioData list(json(R"({"data": {"speak": [{"type": 2}, {"type": 3}, {"type": 99}, {"tag": "dider"}]}})"));
    EXPECT_THAT(sidesOf(list), testing::Each("dider|cow,NULL"));

    const ScenarioData acts(json(R"({"data": {"acts": [
        {"steps": [{"tag": "dider"}, {"category": 3}]},
        {"steps": [{"tag": "bob", "leftRight": "right"}]},
        {"steps": [{"tag": "todd", "leftRight": "right", "clearCharacters": 1}]},
        {"steps": [{"tag": "cow", "clearCharacters": "1"}]}]}})"));
    EXPECT_THAT(sidesOf(acts),
                testing::ElementsAre("dider,cow|bob", "|", "dider,cow|bob", "dider,cow|todd", "dider,cow|todd"));
}

TEST(ScenarioStepItem, findsACharacterInAListOfNamesAndIds) {
    for (const auto& [list, isNamed] : {std::pair("cow,2", true), {"dider", true}, {"cow,3", false}, {"", false}}) {
        EXPECT_EQ(ScenarioStepItem::isStringHasCharacter(list, DovizudivGameConstants::mainCharacter), isNamed) << list;
    }
}

TEST(ScenarioConfig, givesTheFirstSpeechForTheTriggerAndThePlayersGroup) {
    const test::HeadlessPlayer game({.config = R"({"testAB": 1, "actorSpeech": [7, {"id": 1},
        {"id": 2, "testAB": 2, "trigger": {"event": "a"}},
        {"id": 3, "testAB": 1, "trigger": {"event": "a", "value": "x"}},
        {"id": 4, "trigger": {"event": "a"}}]})"});
    const ScenarioConfig& speeches = GameConfig::instance().speakConfig;
    EXPECT_EQ(speeches.getSpeakData("a", "x")->id, 3);
    EXPECT_EQ(speeches.getSpeakData("a", "y")->id, 4);
    EXPECT_FALSE(speeches.getSpeakData("b", "x"));
    EXPECT_TRUE(speeches.randomSpeakData());
    EXPECT_FALSE(ScenarioConfig().randomSpeakData());
}

}  // namespace
}  // namespace game::player
