#include <gtest/gtest.h>

#include <climits>

#include "player/rewards/Reward.h"
#include "player/rewards/RewardData.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::player {
namespace {

using test::json;

TEST(RewardData, MultipliesQuantitiesAndRoundsUpwards) {
    const struct {
        int q;
        float mod, multiplier;
        int expected;
    } cases[] = {{5, 0.5F, 2, 8}, {-5, 0.5F, 2, -7},  {-5, 1, 2, -10},
                 {5, 0, 100, 5},  {1, 1, 1234, 1234}, {-2'000'000'000, 1, 9, -INT_MAX}};
    for (const auto& c : cases) {
        EXPECT_EQ((RewardItem{.itemName = "x", .q = c.q, .mod = c.mod}.getQuantitileMultiplied(c.multiplier)),
                  c.expected)
            << c.q << " at " << c.multiplier;
    }
}

TEST(RewardData, TheDiceSelectsEveryItemWhoseRangeHoldsIt) {
    const RewardRoll roll = RewardRoll::fromRecord(json(R"({"roll": 9, "items": [
        {"item": "wand", "q": 1, "min": 0, "max": 4}, {"item": "paw", "q": 2, "min": 4, "max": 5}]})"));
    const auto dropped = [&](int dice) {
        RewardResults result;
        roll.drop(dice, result);
        return result;
    };
    EXPECT_EQ(dropped(0), (RewardResults{{"wand", 1, 0.5F}}));
    EXPECT_EQ(dropped(4), (RewardResults{{"wand", 1, 0.5F}, {"paw", 2, 0.2F}}));
    EXPECT_EQ(dropped(6), RewardResults());
}

TEST(RewardData, LooksThroughAllRollsOfAnAction) {
    const RewardData data(
        json(R"({"buy": [{"items": []}, {"items": [{"item": "wand", "q": 3}, {"item": "paw", "q": 1}]},
                                           {"items": [{"item": "coins", "q": -100}]}]})"));
    const RewardAction& buy = *data.getActionNyName("buy");
    EXPECT_EQ(buy.getFirstReward(RewardAction::Filter::Costs).itemName, "coins");
    EXPECT_EQ(buy.getFirstReward(RewardAction::Filter::Gains, std::vector<std::string>{"wand"}).itemName, "paw");
    EXPECT_EQ(data.getCount("buy", "coins"), -100);
    EXPECT_EQ(data.getCount("start", "coins"), 0);
}

TEST(RewardData, RefusesMalformedActions) {
    for (const char* text : {R"({"buy": {"items": []}})", R"({"buy": [{"roll": 3}]})", R"({"buy": [7]})"}) {
        EXPECT_THROW(RewardData{json(text)}, std::invalid_argument) << text;
    }
}

TEST(Reward, ListsAreReadFromTextsAndFromLists) {
    constexpr const char* list = R"([{"name": "coins", "count": 5, "extraCount": 2}, {"name": "paw", "count": 1}])";
    EXPECT_EQ(parseRewards(list), (Rewards{{"coins", 5, 2}, {"paw", 1, 0}}));
    EXPECT_EQ(parseRewards(json(list)), parseRewards(list));
    for (const Value& nothing : {Value(), Value(""), Value("[]"), Value("[{"), Value("{}")}) {
        EXPECT_EQ(parseRewards(nothing), Rewards());
    }
}

}  // namespace

}  // namespace game::player
