#include <gtest/gtest.h>

#include "player/tutorial/TutorialConfig.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::player {
namespace {

using test::json;

TEST(TutorialConfig, ReadsRecordsWithTheirDefaults) {
    TutorialConfig config;
    config.parse(json(R"([{"level": 3}, {"level": 12, "enable": 1, "data": {"tutorialType": "level", "actions": [{
        "dialogData": {"direction": "LEFT", "directionP": "TOP", "flip": true, "flipP": false, "moves": -2},
        "arrowData": {"pX": 4}, "requirement": {}, "helpData": {"stone": {"x": 1}, "stones": [7, {"y": 2}]},
        "tutorialPoints": [{"x": 5, "hand": "tap"}], "skipSettings": {"alignPortrait": {"hAlign": "left", "vAlign": "top"},
                                                                     "alignSocial": {"hAlign": "left", "vAlign": ""}}},
        {"dialogData": {}}]}}, {"level": 7}])"));
    config.parse({});
    ASSERT_EQ(config.listData().size(), 3U);
    EXPECT_EQ(config.lastLevelWithTutorial(), 12);

    const std::vector<TutorialActionsData>& actions = config.listData()[1]->stepData.actions;
    const TutorialActionDialogData& dialog = *actions[0].dialogData;
    EXPECT_EQ(std::tie(dialog.directionL, dialog.directionP), std::tuple("LEFT", "TOP"));
    EXPECT_EQ(std::tie(dialog.flipL, dialog.flipP, dialog.moves, dialog.scale, dialog.scaleL),
              std::tuple(true, false, 1, 100, 0));
    EXPECT_EQ(actions[0].arrowData->scale, 1);
    EXPECT_EQ(actions[0].requirement->slotId, 0);
    EXPECT_EQ(actions[0].helpData->stones.at(1).y, 2);
    EXPECT_EQ(actions[0].tutorialPoints.at(0).hand, "tap");
    EXPECT_TRUE(actions[0].skipSettings->alignPortrait.enable() && !actions[0].skipSettings->alignSocial.enable());
    EXPECT_EQ(actions[1].dialogData->direction, "");
    EXPECT_FALSE(actions[1].arrowData || actions[1].analyticsKey);
}

TEST(TutorialConfig, AMalformedListLeavesNoTutorials) {
    test::LogLines log;
    const auto withAction = [](const std::string& action) { return R"({"data": {"actions": [)" + action + "]}}"; };
    for (const std::string& record :
         {std::string("7"), std::string(R"({"data": {"actions": {}}})"), withAction(R"({"completeHand": 1})"),
          withAction(R"({"helpData": {}})"), withAction(R"({"tutorialPoints": [3]})"),
          withAction(R"({"skipSettings": {"alignSocial": "left"}})")}) {
        TutorialConfig config;
        config.parse(json(R"([{"level": 3}, )" + record + "]"));
        EXPECT_TRUE(config.listData().empty()) << record;
        EXPECT_NE(log.takeErrors(), "") << record;
    }
}

}  // namespace

}  // namespace game::player
