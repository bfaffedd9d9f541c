// The farm's commands, answered on the device.
#include <gmock/gmock.h>

#include "farm/model/FarmGameEvent.h"
#include "farm/model/commands/BuildingCommands.h"
#include "farm/model/commands/FarmUserCommands.h"
#include "farm/model/commands/MarketCommands.h"
#include "farm/model/offline/FarmLocalUserModule.h"
#include "farm/model/offline/LocalFarmProcessor.h"
#include "net/ApiErrorCodes.h"
#include "player/commands/BillingCommands.h"
#include "player/user/User.h"
#include "tests/farm/model/SmallFarm.h"

namespace game::farm {
namespace {

using test::json;
using testing::ElementsAre;
using testing::HasSubstr;

// Sends commands to the processor on the device and compares two views of the outcome: the live
// farm in FarmUser and the stored entities behind stored(). A test that expects logged errors has
// to take them itself, because TearDown fails on whatever is left in the log.
class LocalAnswersTest : public testing::Test {
protected:
    void TearDown() override { EXPECT_EQ(game.log.takeErrors(), ""); }

    // Reads the entity as the processor keeps it, not the live object that user gives, so a test
    // can check both.
    static Value stored(std::string_view id) { return LocalEntityProcessor::instance().getFarmBuildingById(id); }
    static int coins() { return player::User::instance().currency().coins; }
    static int count(std::string_view item) { return FarmUser::instance().inventory().getCountName(item); }
    /// The ends of the bakery's contracts, in seconds since the start.
    static std::vector<double> queueEnds() {
        std::vector<double> ends;
        // Asks for the instance again instead of using the member, since a test may call this
        // after a restart, when the member can refer to the farm from before it.
        for (const Contract& contract : FarmUser::instance().getFarmBuildingById("20")->params.contracts) {
            // Rounding to whole seconds lets the tests compare exact numbers although a little
            // time may pass between commands.
            ends.push_back(std::round(contract.endTime - test::SmallFarm::START));
        }
        return ends;
    }
    void give(std::string_view item, int quantity) { game.call(make<MethodUserAddResources>(item, quantity)); }

    // Must stay above user: members are initialised in this order, and user is bound to the farm
    // user of the game set up here.
    test::SmallFarm game;
    FarmUser& user = FarmUser::instance();
    const FarmBuildingID mill{"12"};
    const FarmBuildingID bakery{"20"};
    const FarmBuildingID market{"30"};
};

// Starts a build of 10 s and two contracts of 100 s while the clock is a year ahead, then restarts
// with the clock set back. The ends must be counted from the new present, giving 10, 100 and 200 s
// after the start, not a year more. The tolerance of 2 s covers the time that the restart itself
// takes.
TEST_F(LocalAnswersTest, whatBeganWhileTheDevicesClockWasAheadTakesNoLongerThanElse) {
    constexpr double YEAR = 365 * 86'400.0;
    game.skipTime(YEAR);
    game.call(make<MethodBuildStart>(std::nullopt, game.entity("hen_slot")));
    game.call(make<MethodContractStart>(bakery, "wheat", false));
    game.call(make<MethodContractStart>(bakery, "wheat", false));
    game.restart(-YEAR);
    EXPECT_NEAR(FarmUser::instance().getFarmBuildingById("hen_slot_4_7.5")->endTime, game.START + 10, 2);
    EXPECT_THAT(queueEnds(), ElementsAre(testing::DoubleNear(100, 2), testing::DoubleNear(200, 2)));
}

TEST_F(LocalAnswersTest, aSlotIsBuiltAndUpgradedUnderLocalIds) {
    game.call(make<MethodBuildStart>(std::nullopt, game.entity("hen_slot")));
    EXPECT_EQ(stored("hen_slot_4_7.5")["utName"], "hen_1");
    // The 10 s are the stageLength of hen_1, the building to come; the slot's own entry has none.
    EXPECT_EQ(user.getFarmBuildingById("hen_slot_4_7.5")->endTime, game.START + 10);

    const Value reply = game.call(make<MethodBuildFinish>(FarmBuildingID{"hen_slot_4_7.5"}));
    EXPECT_EQ(reply["response"]["builder"]["buildEntitiesRemoved"], json(R"(["hen_slot_4_7.5"])"));
    EXPECT_EQ(user.getFarmBuildingByTag("hen")->id.id, "hen_1_4_7.5");
    EXPECT_EQ(user.getFarmBuildingCountByTag("hen", 0), 1);

    // It lays by itself, again and again.
    game.call(make<MethodContractFinish>(FarmBuildingID{"hen_1_4_7.5"}, 0));
    EXPECT_EQ(count("wheat"), 3);
    // hen_1 has "auto" in its params, so finishing its contract starts the next one and the queue
    // still holds one.
    EXPECT_EQ(user.getFarmBuildingByTag("hen")->params.contracts.size(), 1U);
}

// The finish reward of mill_2 names a statue, which is a building and not a resource. It is placed
// as an entity of its own at its configured 9 and 9, while the reply still lists it among the
// rewards beside the 5 xp.
TEST_F(LocalAnswersTest, aGrantedBuildingComesBesideTheFinishedOne) {
    game.call(make<MethodBuildStart>(mill, game.entity("mill_2")));
    const Value response = game.call(make<MethodBuildFinish>(mill)).edit("response");

    EXPECT_EQ(user.getFarmBuildingById("12")->info->name, "mill_2");
    EXPECT_NE(user.getFarmBuildingById("statue_9_9"), nullptr);
    EXPECT_EQ(response["rewardsList"], json(R"({"xp": 5, "statue": 1})"));
    EXPECT_EQ(stored("statue_9_9")["sync"], 1);
}

TEST_F(LocalAnswersTest, contractsFollowEachOtherAndMoveUpAfterABoost) {
    game.call(make<MethodContractStart>(bakery, "wheat", false));
    game.call(make<MethodContractStart>(bakery, "wheat", true));
    // Contracts of one building run in turn: the second starts when the first ends, so its 100 s
    // end at 200.
    EXPECT_THAT(queueEnds(), ElementsAre(100, 200));
    // The first contract costs 2 of the 100 farm money. The second is sent with the tutorial flag
    // and is free.
    EXPECT_EQ(user.farmMoney(), 98) << "the tutorial pays nothing";

    game.skipTime(50);
    game.call(make<MethodContractBoost>(bakery, 0, 1, false));
    // The boost ends the first contract now, at 50 s, and the follower moves up by the 50 s that
    // were saved, from 200 to 150.
    EXPECT_THAT(queueEnds(), ElementsAre(50, 150));
    EXPECT_EQ(coins(), 19);

    // Listening starts only here, so the list holds what the finish causes and nothing from the
    // commands before it.
    test::HeardEvents heard(user, {FarmGameEvent::INVENTORY_UPDATED});
    game.call(make<MethodContractFinish>(bakery, 0));
    EXPECT_THAT(heard.take(), ElementsAre(R"(inventoryUpdated {"wheat":3})"));
    EXPECT_THAT(queueEnds(), ElementsAre(150));

    game.skipTime(500);
    game.call(make<MethodContractStart>(bakery, "wheat", false));
    // The clock stands at 550 s and the last contract ended at 150, so the new one runs from 550
    // to 650 and not from 150 to 250.
    EXPECT_THAT(queueEnds(), ElementsAre(150, 650)) << "after an idle time it starts now";
}

// A clock takes 60 s off a contract and a hammer 30 s off a build. The refused uses come after
// both clocks are spent and while the hammer is still held, so that one fails for lack of stock
// and the other for its type.
TEST_F(LocalAnswersTest, boostersShortenOnlyTheirOwnKindOfWait) {
    give("clock", 2);
    give("hammer", 1);
    game.call(make<MethodContractStart>(bakery, "wheat", false));
    game.call(make<MethodContractStart>(bakery, "wheat", false));
    game.call(make<MethodContractUseBoost>(bakery, 0, "clock"));
    EXPECT_THAT(queueEnds(), ElementsAre(40, 140));
    game.call(make<MethodContractUseBoost>(bakery, 0, "clock"));
    // Only 40 s were left, so the second clock saves 40 and not 60: the end stops at the present,
    // and the follower moves from 140 to 100.
    EXPECT_THAT(queueEnds(), ElementsAre(0, 100));

    EXPECT_TRUE(game.isRefused(make<MethodContractUseBoost>(bakery, 1, "clock")));
    EXPECT_THAT(game.log.takeErrors(), HasSubstr("useBoostContract don't have resource in inventory: clock"));
    EXPECT_TRUE(game.isRefused(make<MethodContractUseBoost>(bakery, 1, "hammer")));
    EXPECT_THAT(game.log.takeErrors(), HasSubstr("can not use for contract resource: hammer with type: buildBooster"));

    game.call(make<MethodBuildStart>(mill, game.entity("mill_2")));
    game.call(make<MethodBuildUseBoost>(mill, "hammer"));
    EXPECT_EQ(stored("12")["endTime"], game.START + 600 - 30);
    // The hammer was still there for the build, so the refused use on the contract had not
    // consumed it.
    EXPECT_EQ(count("hammer"), 0);
}

TEST(VideosWithoutAServer, bringTheirBoosterToTheFarm) {
    constexpr const char* BOOSTER = "build_booster_4_hours";
    test::HeadlessFarm game;
    // The default farm of HeadlessFarm may already hold some of these boosters, so the test
    // compares with the count before.
    const int before = game.user().inventory().getCountName(BOOSTER);
    game.call(make<player::MethodCheckVideoReward>("tarnAds", "build_booster_4_hours_video", "1"));
    EXPECT_EQ(game.user().inventory().getCountName(BOOSTER), before + 1);
}

// The perk "fast" has power 0.25, two uses and a cooldown of 1000 s, and it acts on contracts that
// list the effect "speed". Two of it are held, which halves the 100 s of a contract.
TEST_F(LocalAnswersTest, aPerkCoolsDownAfterItsLastUseAndThenAddsToTheYield) {
    give("fast", 2);
    for (int i = 0; i < 3; ++i) {
        game.call(make<MethodContractStart>(bakery, "wheat", false));
    }
    // The first two contracts take 50 s each and use up the perk; the third takes its full 100 s,
    // from 100 to 200.
    EXPECT_THAT(queueEnds(), ElementsAre(50, 100, 200));
    game.call(make<MethodContractFinish>(bakery, 0));
    EXPECT_EQ(count("wheat"), 3);
    game.call(make<MethodContractFinish>(bakery, 0));
    // The second finish brings 4 wheat instead of 3, the extra one coming from the perk's
    // effectFinish reward.
    EXPECT_EQ(count("wheat"), 7);

    game.restart(10);
    // About 10 s of the cooldown of 1000 s have passed over the restart, so the cooldown is saved
    // and goes on.
    EXPECT_GT(FarmUser::instance().effectsManager().findEffectByName("fast")->timeRemain(), 900);
    game.call(make<MethodUserCheat>(MethodUserCheat::REFRESH_MY_PERKS, Value::map()));
    game.call(make<MethodUseEffect>("fast"));
    // The count starts again after the refresh: this is the first use of a new round, not the
    // third.
    EXPECT_EQ(FarmUser::instance().effectsManager().findEffectByName("fast")->usedCount, 1);
    // Taking both perks away must also remove the effect from the saved state, not leave an entry
    // with a count of zero.
    give("fast", -2);
    EXPECT_EQ(FarmLocalUserModule::instance().builder()["effects"], Value::list());
}

// One contract and one building site are started first, so that the refused commands meet a farm
// with work in progress. The whole stored state is compared before and after, which also catches a
// price taken before the refusal.
TEST_F(LocalAnswersTest, aCommandThatTheRulesRefuseChangesNothing) {
    game.call(make<MethodContractStart>(bakery, "wheat", false));
    game.call(make<MethodBuildStart>(std::nullopt, game.entity("hen_slot")));
    const FarmBuildingID site{"hen_slot_4_7.5"};
    const FarmBuildingID unknown{"99"};
    const Value before = LocalFarmProcessor::instance().loadLocalData();

    // Needs room for 11 while the inventory holds 10, so the purchase fails on space although it
    // asks for no money.
    const player::RewardData tooBig(json(R"({"finish": [{"items": [{"item": "inventorySize", "q": -11}]}]})"));
    // The causes are of a few kinds: unknown ids, prices above the purse (a boost of 21 costs 21
    // of the 20 coins), negative or missing indexes and quantities, goods not held, and buildings
    // that are already at work or have nothing to finish.
    const Ref<net::Method> refused[] = {
        make<MethodBuildStart>(bakery, game.entity("bakery_2")),
        make<MethodBuildStart>(std::nullopt, game.entity("hen_slot")),
        make<MethodBuildStart>(site, game.entity("hen_1")),
        make<MethodBuildStart>(unknown, game.entity("mill_2")),
        make<MethodBuildBoost>(mill, 1, false),
        make<MethodBuildBoost>(site, 21, false),
        make<MethodBuildBoost>(site, -1, false),
        make<MethodBuildBuySlot>(unknown),
        make<MethodContractStart>(bakery, "unknown", false),
        make<MethodContractStart>(unknown, "wheat", false),
        make<MethodContractBoost>(bakery, 0, -1, false),
        make<MethodContractBoost>(bakery, 1, 1, false),
        make<MethodBuyEntity>(game.entity("crown")),
        make<MethodBuildFinish>(mill),
        make<MethodContractFinish>(bakery, 1),
        make<MethodContractFinish>(bakery, -1),
        make<MethodMarketBuy>(market, 0, 1, R"({"buy": []})", tooBig),
        make<MethodMarketBuySlot>(market, 50, R"({"extraBuySlots": 1})"),
        make<MethodMarketBuyRefresh>(unknown, 5, "{}"),
        make<MethodStorageSellResource>("wheat", 1, 5),
        make<MethodStorageSellResource>("wheat", 1, 5, true),
        make<MethodStorageSellResource>("wheat", -1, 5, true),
        make<MethodCollectionComplete>("shells"),
    };
    for (const Ref<net::Method>& command : refused) {
        EXPECT_TRUE(game.isRefused(command)) << command->toString();
    }
    EXPECT_EQ(LocalFarmProcessor::instance().loadLocalData(), before);
    EXPECT_EQ(coins(), 20);
}

TEST_F(LocalAnswersTest, slotsStylesAndTheStorageCostTheirOwnSteps) {
    game.call(make<MethodBuildBuySlot>(bakery));
    // The bakery starts with its minSlots of 2, and the third slot costs the 3 coins of buySlot3.
    EXPECT_EQ(user.getFarmBuildingById("20")->params.slotsCount, 3);
    EXPECT_EQ(coins(), 17);

    for (const char* style : {"red", "blue", "red"}) {
        // Sets the style on the live building by hand; the expectation below reads the stored one,
        // which the command has to change.
        user.getFarmBuildingById("12")->params.style = BuildingStyle(style);
        game.call(make<MethodBuildStyle>(mill, BuildingStyle(style)));
    }
    EXPECT_EQ(stored("12")["params"], json(R"({"style": "red", "styles": ["red", "blue"]})"));
    // Red and blue cost a coin each. Going back to red is free, since it is already in the list of
    // owned styles.
    EXPECT_EQ(coins(), 15);

    for (int i = 0; i < 3; ++i) {
        game.call(make<MethodUserEnlargeInventory>());
    }
    EXPECT_EQ(user.inventorySize(), 10 + 5 + 7 + 7) << "the last stage repeats";
    EXPECT_EQ(user.invEnlargeStage(), 2);
}

// Follows one stock of wheat: 4 bought as a lot, 5 bought for 3 coins, then 2 and 3 sold, which
// leaves 4.
TEST_F(LocalAnswersTest, tradesMoveGoodsAndMoney) {
    const player::RewardData lot(json(R"({"finish": [{"items": [
        {"item": "farmMoney", "q": -8}, {"item": "inventorySize", "q": -4}, {"item": "wheat", "q": 4}]}]})"));
    game.call(make<MethodMarketBuy>(market, 0, 8, R"({"buy": [[1, 0]]})", lot));
    EXPECT_EQ(user.getFarmBuildingById("30")->params.marketState, json(R"({"buy": [[1, 0]]})"));
    EXPECT_EQ(user.inventorySize(), 10) << "the room is checked, not paid";

    game.call(make<MethodBuyResources>(json(R"({"wheat": 5})"), 3));
    game.call(make<MethodStorageSellResource>("wheat", 2, 7, true));
    // With a price of 0 the storage pays by the configuration: barnSell gives 2 farm money for
    // each wheat, so 6 for three.
    game.call(make<MethodStorageSellResource>("wheat", 3, 0));
    EXPECT_EQ(count("wheat"), 4);
    EXPECT_EQ(user.farmMoney(), 100 - 8 + 7 + 6);
    EXPECT_EQ(coins(), 17);

    const player::RewardData order(
        json(R"({"finish": [{"items": [{"item": "xp", "q": 9}, {"item": "wheat", "q": -5}]}]})"));
    // Asks for 5 wheat when 4 are left. The 9 xp of the same reward must not be paid either, so xp
    // stays at 900.
    EXPECT_EQ(game.call(make<MethodMarketSell>(market, 0, 0, 9, "{}", order))["error"]["code"],
              net::ApiErrorCodes::REFUSED);
    EXPECT_THAT(game.log.takeErrors(), HasSubstr(" :: wheat => -5"));
    EXPECT_EQ(user.xp(), 900);
}

TEST_F(LocalAnswersTest, aCollectionGivesItsPrizeOnceAndThenItsLootbox) {
    give("shell", 2);
    game.call(make<MethodCollectionComplete>("shells"));
    EXPECT_EQ(user.farmMoney(), 150);
    EXPECT_EQ(stored("collection_0_0")["sync"], 1);

    const Ref<Collection> shells = user.collection().getCollection("shells");
    // complete() is called twice before a frame runs, so the repeated call comes before the answer
    // to the first. The collection was finished above, so this round pays collectionFinish, one
    // wheat for the last shell, and dropData keeps that result after the failed attempt.
    for (int attempt = 0; attempt < 2; ++attempt) {  // the second lacks the shell
        shells->complete();
        shells->complete();
        game.player().frames(5);
    }
    EXPECT_EQ(shells->dropData, json(R"({"shell": -1, "wheat": 1})"));
    EXPECT_EQ(count("wheat"), 1);
    EXPECT_EQ(stored("collection_0_0")["params"]["collections"]["completed"], json(R"(["shells"])"));
}

// The xp of a level in the configuration is what leads up to it. From 900, 250 more pass the 1000
// for level 4 and leave 150.
TEST_F(LocalAnswersTest, experienceRaisesTheLevelAndEachPresentComesOnce) {
    test::HeardEvents heard(user, {FarmGameEvent::LEVEL_REWARD});
    give("xp", 250);
    EXPECT_EQ(std::pair(user.level(), user.xp()), std::pair(4, 150));
    EXPECT_EQ(user.farmMoney(), 110);

    give("xp", 850);  // reaches the present on the way, whose experience completes the level
    EXPECT_EQ(std::pair(user.level(), user.xp()), std::pair(5, 0));
    EXPECT_EQ(user.farmMoney(), 130);
    // One present for level 4 and two for level 5. The first of those two comes halfway, at 1000
    // of 2000, and its own 1000 xp fill the rest.
    EXPECT_EQ(heard.take().size(), 3U);

    give("xp", 5000);
    EXPECT_EQ(std::pair(user.level(), user.xp()), std::pair(5, 0)) << "the last level";
}

// 900 and 250 would be 1150, but the count stops at the 1000 needed and the second gift adds
// nothing. The present is paid on reaching the threshold, once, before the level itself rises.
TEST_F(LocalAnswersTest, withManualLevelUpsExperienceWaitsAtTheThreshold) {
    game.config().manualLvlUp = true;
    give("xp", 250);
    give("xp", 250);
    EXPECT_EQ(std::pair(user.level(), user.xp()), std::pair(3, 1000));
    EXPECT_EQ(user.farmMoney(), 110);

    EXPECT_TRUE(FarmLocalUserModule::instance().manualLevelUp());
    give("xp", 1);
    // Level 4 starts from zero: what was given beyond the threshold is not carried over.
    EXPECT_EQ(std::pair(user.level(), user.xp()), std::pair(4, 1));
}

// The commands are only built here, not sent. Numeric ids such as "12" go out as "id", while
// negative and local ones go out as "fakeId". Without an id, a slot is named by "slot" and hen_1
// by "templateName". The comparison is by text, so the order of the keys counts too.
TEST_F(LocalAnswersTest, commandsNameTheirEntityByItsKindOfId) {
    const auto finish = make<MethodBuildFinish>(FarmBuildingID{"-2"});
    finish->setBuildingStyle(BuildingStyle("a.b"));
    const std::pair<Ref<net::Method>, const char*> cases[] = {
        {make<MethodBuildStart>(mill, game.entity("mill_2")), R"({"id":"12","templateName":"mill_2"})"},
        {make<MethodBuildStart>(std::nullopt, game.entity("hen_slot")), R"({"slot":"hen_slot"})"},
        {make<MethodBuildStart>(std::nullopt, game.entity("hen_1")), R"({"templateName":"hen_1"})"},
        {make<MethodBuildStart>(std::nullopt, game.entity("statue")), "{}"},
        {finish, R"({"fakeId":"-2","style":"a.b"})"},
        {make<MethodContractBoost>(FarmBuildingID{"hen_1_4_7"}, 1, 3, true),
         R"({"fakeId":"hen_1_4_7","contractIndex":1,"multiplier":3,"tutorial":1})"},
        {make<MethodMarketCancel>(market, 2, "{}", "board"), R"({"lot":2,"market":"{}","marketType":"board"})"},
    };
    for (const auto& [command, params] : cases) {
        EXPECT_EQ(command->params().toText(), params);
    }
}

}  // namespace
}  // namespace game::farm
