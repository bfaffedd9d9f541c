#include <gtest/gtest.h>

#include "net/ApiConnector.h"
#include "player/dialogs/missingItemDialogs.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/rewards/RewardManager.h"
#include "player/user/M3User.h"
#include "tests/player/HeadlessPlayer.h"
#include "tests/player/analytics/SdkCalls.h"
#include "tests/player/economyDoubles.h"

namespace game::player {
namespace {

using test::json;

class RewardManagerTest : public testing::Test {
protected:
    static RewardData buyAction(const std::string& rolls) { return RewardData(json(R"({"buy": )" + rolls + "}")); }
    static int diceSeed() { return net::ApiConnector::getInstance().randGeneratorSynced().seed(); }
    Value dropOf(const RewardData& reward, const CompareDictionary& compare = {}) {
        return toDictionary(rewards.getDrop(reward, "buy", 1, compare));
    }

    test::HeadlessPlayer game{{.user = R"({"currency": {"coins": 250}, "boosters": {"wand": 1, "paw": 0}})",
                               .addPorts = test::addEconomyDoubles}};
    RewardManager& rewards = RewardManager::getInstance();
    test::ScriptedFarm& farm = context::AppContext::get<test::ScriptedFarm>();
    test::SdkCalls reported;
    const Value& record = LocalUserProcessor::instance().getUser();
};

TEST_F(RewardManagerTest, PaysAndGrantsInOneDrop) {
    const int seed = diceSeed();
    EXPECT_TRUE(rewards.processDrop(
        buyAction(R"([{"items": [{"item": "coins", "q": -100}, {"item": "wand", "q": 3}]}])"), "buy"));
    EXPECT_EQ(record["currency"]["coins"], 150);
    EXPECT_EQ(record["boosters"]["wand"], 4);
    EXPECT_EQ(diceSeed(), seed);
    EXPECT_EQ(
        reported.take("Firebase.logEvent"),
        test::Lines{R"(spend_virtual_currency {"item_name":"wand","virtual_currency_name":"coins","value":"100"})"});
}

TEST_F(RewardManagerTest, ChangesNothingWhenTheCostsOfAllRollsTogetherAreTooHigh) {
    const Value before = record.clone();
    EXPECT_FALSE(rewards.processDrop(buyAction(R"([{"items": [{"item": "coins", "q": -200}, {"item": "wand", "q": 3}]},
                                                   {"items": [{"item": "coins", "q": -51}]}])"),
                                     "buy"));
    EXPECT_EQ(record, before);
    EXPECT_TRUE(game.dialogs.opened.empty());
}

TEST_F(RewardManagerTest, DrawsOneDicePerRollAndThoseOfLootboxesAfterwards) {
    // Each roll grants as many items as its dice value, so that the drop shows the dice.
    const auto rollOf = [](const char* item) {
        Value items = Value::list();
        for (int dice = 0; dice < 100; ++dice) {
            items.append(Value::map({{"item", item}, {"q", dice}, {"min", dice}, {"max", dice}}));
        }
        return Value::map({{"roll", 99}, {"items", items}}).toText();
    };
    farm.addLootbox("box", json(R"({"universalAdd": [)" + rollOf("paw") + "]}"));
    const RewardData reward =
        buyAction(R"([{"items": [{"item": "box", "q": 2}]}, )" + rollOf("wand") + "," + rollOf("move") + "]");

    net::RandomGaneratorSynchronized server = net::ApiConnector::getInstance().randGeneratorSynced();
    const int wands = server.randomInInterval(0, 99);
    const int moves = server.randomInInterval(0, 99);
    const int paws = server.randomInInterval(0, 99) + server.randomInInterval(0, 99);
    EXPECT_EQ(dropOf(reward), Value::map({{"paw", paws}, {"wand", wands}, {"move", moves}}));
    EXPECT_EQ(diceSeed(), server.seed());

    EXPECT_EQ(toDictionary(rewards.getAllDrop(reward, "buy")), json(R"({"paw": 9900, "wand": 4950, "move": 4950})"));
    EXPECT_EQ(rewards.getAllDrop(reward, "buy", 1, nullptr, RewardResultCombiner::Percent).size(), 400U);
    EXPECT_EQ(diceSeed(), server.seed());
}

TEST_F(RewardManagerTest, ARestartDoesNotRepeatTheDice) {
    const int seed = diceSeed();
    game.restart();
    EXPECT_NE(diceSeed(), seed);
}

TEST_F(RewardManagerTest, ACompareKeyTakesThePlaceOfTheDice) {
    const auto comparing = [](const std::string& key) {
        return buyAction(R"([{"roll": 9, "compare": ")" + key + R"(", "items": [
            {"item": "coins", "q": 600, "min": 1, "max": 1}, {"item": "paw", "q": 1, "min": 2, "max": 3}]}])");
    };
    const int seed = diceSeed();
    const CompareDictionary third{{"rewardPlace", 3}};
    EXPECT_EQ(dropOf(comparing("rewardPlace"), third), json(R"({"paw": 1})"));
    EXPECT_EQ(toDictionary(rewards.getAllDrop(comparing("rewardPlace"), "buy", 1, &third)), json(R"({"paw": 1})"));
    EXPECT_EQ(dropOf(comparing("wand")), json(R"({"coins": 600})"));
    EXPECT_THROW(dropOf(comparing("rewardPlace")), std::invalid_argument);
    EXPECT_EQ(diceSeed(), seed);
}

TEST_F(RewardManagerTest, AUniqueRollLeavesOutWhatWasDroppedAlready) {
    farm.entities["statue"] = {.type = "build", .isUnique = true};
    const std::string statue = R"({"item": "statue", "q": 1, "min": 0, "max": 98})";
    const std::string first = R"([{"items": [)" + statue + "]},";
    EXPECT_EQ(dropOf(buyAction(first + R"({"roll": 99, "unique": true, "items": [)" + statue +
                               R"(, {"item": "paw", "q": 1, "min": 99, "max": 99}]}])")),
              json(R"({"statue": 1, "paw": 1})"));

    // The statue takes up the whole range of this dice, so without it no dice is drawn.
    const int seed = diceSeed();
    EXPECT_EQ(dropOf(buyAction(first + R"({"roll": 98, "unique": true, "items": [)" + statue +
                               R"(, {"item": "paw", "q": 1, "min": 0, "max": 200}]}])")),
              json(R"({"statue": 1})"));
    EXPECT_EQ(diceSeed(), seed);
}

TEST_F(RewardManagerTest, ALootboxThatHoldsItselfComesToAnEnd) {
    farm.addLootbox("self", json(R"({"universalAdd": [{"items": [{"item": "self", "q": 2}]}]})"));
    farm.addLootbox("plain", json(R"({"universalAdd": [{"items": [{"item": "paw", "q": 1}]}]})"));
    for (const std::string item : {R"({"item": "self", "q": 1})", R"({"item": "plain", "q": 2000000000})"}) {
        const RewardData reward = buyAction(R"([{"items": [)" + item + R"(, {"item": "wand", "q": 1}]}])");
        EXPECT_EQ(dropOf(reward)["wand"], 1);
        EXPECT_EQ(getItemQuantity(rewards.getAllDrop(reward, "buy"), "wand"), 1);
        EXPECT_NE(game.log.takeErrors().find("Too many nested rewards"), std::string::npos);
    }
}

TEST_F(RewardManagerTest, KnowsTheTypeAndTheAmountOfEachLayersItems) {
    farm.values = {.level = 3, .nextLevelXp = {}, .farmStars = 7, .inventorySize = 9, .totalPlacesTaken = 9};
    farm.entities = {{"wheat", {"clothes"}}, {"card", {"collection_item"}}, {"cow", {"character"}}};
    using enum RewardItemType;
    constexpr int unreadable = -1;
    const std::tuple<const char*, RewardItemType, int> cases[] = {
        {"coins", BaseUser, 250},      {"stars", BaseUser, unreadable},
        {"wand", M3User, 1},           {"bonusMoves", M3User, unreadable},
        {"Life", M3User, unreadable},  {"level", M3User, 1},
        {"farmStars", Item, 7},        {"inventorySize", Item, 0},
        {"farmLevel", Property, 3},    {"wheat", Inventory, 4},
        {"card", CollectionItem, 0},   {"sunshine", Effect, 0},
        {"cow", Building, unreadable}, {"nonsense", Inventory, unreadable}};
    for (const auto& [name, type, amount] : cases) {
        SCOPED_TRACE(name);
        EXPECT_EQ(rewards.getRewardItemType(name), type);
        if (amount == unreadable) {
            EXPECT_THROW(rewards.getRewardItemChecker(name).currentValue(), std::invalid_argument);
        } else {
            EXPECT_EQ(rewards.getRewardItemChecker(name).currentValue(), amount);
            EXPECT_EQ(rewards.getRewardItemChecker(name).checkInt(amount + 1), type == Effect);
        }
    }
}

TEST_F(RewardManagerTest, OpensTheDialogOfTheFirstMissingItemThatHasOne) {
    farm.entities = {{"wheat", {"resource"}}, {"rune", {"resource"}}, {"card", {"collection_item"}}};
    const std::pair<std::vector<const char*>, std::vector<std::string>> cases[] = {
        {{"wheat", "coins", "farmMoney"}, {"ConnectDialog"}},  // which the coin shop needs
        {{"wheat", "rune"}, {"PopupNoRunes"}},
        {{"wheat"}, {"PopupNoResources"}},
        {{"farmLevel"}, {"PopupLacksFarmLevel"}},
        {{"card"}, {"PopupLootboxShop"}},
        {{"xp", "coins"}, {}}};
    for (const auto& [costs, dialogs] : cases) {
        RewardRoll roll;
        for (const char* name : costs) {
            roll.rewardItems.push_back({name, -300});
        }
        RewardData reward;
        reward.addAction({"buy", {roll}});
        EXPECT_FALSE(rewards.checkRewardRequirements(reward, "buy", nullptr, false));
        EXPECT_FALSE(rewards.checkRewardRequirements(reward, "buy"));
        EXPECT_EQ(std::exchange(game.dialogs.opened, {}), dialogs) << costs.front();
    }
}

TEST_F(RewardManagerTest, RecordsShortfallsAtTheMultiplier) {
    const RewardData reward = buyAction(
        R"([{"items": [{"item": "coins", "q": -100, "m": 1}, {"item": "wand", "q": -1}, {"item": "paw", "q": 1}]}])");
    const RewardItem coins = reward.items("buy").front();
    const auto params = make<RewardRequirementCheckParams>();
    params->forceMultiRequirementsWindow = true;

    EXPECT_TRUE(rewards.checkRewardRequirements(reward, "buy", nullptr, true, 2));
    EXPECT_FALSE(rewards.checkRewardRequirements(reward, "buy", params, true, 3));
    EXPECT_EQ(game.dialogs.opened, std::vector<std::string>{"PopupNoResources"});
    EXPECT_EQ(params->allRequirements().size(), 2U);
    EXPECT_EQ(params->getMissingAmount(coins), 50);
    EXPECT_EQ(params->getTotalAmount(coins), 250);
    EXPECT_TRUE(params->check(1).empty());

    RewardRequirements missing;
    EXPECT_FALSE(rewards.checkRequirements(RewardManager::getRequirements(reward, "buy", 3), &missing));
    EXPECT_EQ(missing.size(), 1U);
    EXPECT_EQ(missing["coins"], -300);
    EXPECT_EQ(rewards.checkRewardRequirementCount(reward, "buy", "coins", 3), 300);
}

}  // namespace

}  // namespace game::player
