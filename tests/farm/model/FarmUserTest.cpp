/*
 * Checks how the farm's user model takes in server replies and what it announces about them. Each
 * test starts from the same configuration and user record, applies partial replies or parses a
 * whole new record, then compares the state of the user and its managers with the events heard.
 * Listeners are attached after the farm is loaded, so they hear only what the test itself causes.
 * Whole records must leave nothing of the previous farm behind, whereas partial replies must keep
 * existing objects alive.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "farm/model/FarmGameEvent.h"
#include "farm/model/market/MarketDO.h"
#include "player/time/TimeUtil.h"
#include "player/user/User.h"
#include "tests/farm/model/HeadlessFarm.h"

namespace game::farm {
namespace {

using test::HeardEvents;
using test::json;
using testing::ElementsAre;
using testing::IsEmpty;
using Event = FarmGameEvent;

struct FarmUserTest : testing::Test {
    // Reads the server clock at the moment of the call, so build the reply right before applying
    // it; time skipped in between would shorten the wait.
    static int inSeconds(int seconds) {
        return static_cast<int>(player::TimeUtil::instance().serverTimeSeconds()) + seconds;
    }

    // The record deliberately names things that the configuration lacks, such as "gone" among the
    // clothes and the buildings. Loading has to pass over them and keep the rest.
    test::HeadlessFarm game{
        R"({
        "contracts": [{"name": "sow", "stageLength": 3600, "effects": ["speed"],
                       "reward": {"finish": [{"items": [{"item": "wheat", "q": 3}, {"item": "xp", "q": 2}]}]}}],
        "effects": [
            {"name": "oil", "tag": "speed", "power": 0.1}, {"name": "wind", "tag": "speed", "power": 0.15, "cooldown": 600},
            {"name": "double", "reward": {"effectFinish": [{"items": [{"item": "resource", "q": 1}, {"item": "farmMoney", "q": 5}]}]}}],
        "zones": [{"name": "yard", "data": [{"x": 10, "y": 10, "r": 5}]},
                  {"name": "all", "requirements": [{"type": "m3level", "value": 2}], "data": [{"r": -1}]}],
        "collections": [
            {"name": "shells_1", "params": {"type": "shells", "level": 1}, "reward": {"create": [{"items": [{"item": "shell", "q": -2}]}]}},
            {"name": "shells_2", "params": {"type": "shells", "level": 2}, "reward": {"create": [{"items": [{"item": "shell", "q": -3}]}]}},
            {"name": "coins_1", "params": {"type": "coins", "level": 1}}],
        "buildEntities": [
            {"name": "wheat", "type": "resource", "params": {"size": 1}}, {"name": "board", "type": "resource", "params": {"size": 3}},
            {"name": "shell", "type": "collection_item"},
            {"name": "mill_slot", "type": "slot", "tag": "mill", "x": 12, "r": 1},
            {"name": "mill_1", "type": "factory", "tag": "mill", "level": 1, "params": {"minSlots": 2}},
            {"name": "mill_2", "type": "factory", "tag": "mill", "level": 2},
            {"name": "museum_0", "tag": "museum", "params": {"maxCollections": 2}},
            {"name": "hat", "type": "clothes", "params": {"slots": ["head"], "buyable": "free"}},
            {"name": "coat", "type": "clothes", "params": {"slots": ["body", "arms"]}},
            {"name": "cape", "type": "clothes", "params": {"slots": ["head", "arms"]}},
            {"name": "sweater", "type": "clothes", "params": {"slots": ["body"]}}]})",
        R"({"farmLevel": 1, "farmMoney": 100, "farmStars": 5, "xp": 40, "skin": ["hat", "gone", "coat"],
        "inventory": {"wheat": 2, "board": 1},
        "buildEntities": [{"id": 12, "tName": "mill_1", "x": 3, "y": 4}, {"id": 13, "tName": "gone"}, {"id": 1, "tName": "collection"}]})"};
    FarmUser& user = game.user();
};

// The level change is announced first and last, around the other values, so a listener of
// levelChanged finds the whole reply applied. An xp of 40 equals the old value and stays silent.
TEST_F(FarmUserTest, announcesChangedValuesOnlyWhenTheWholeReplyIsApplied) {
    HeardEvents heard(user, {Event::BEFORE_LEVEL_CHANGED, Event::LEVEL_CHANGED, Event::XP_CHANGED,
                             Event::FARM_MONEY_CHANGED, Event::FARM_STARS_CHANGED, Event::INVENTORY_UPDATED});
    game.reply(
        R"({"farmLevel": 2, "farmStars": 9, "xp": 40, "farmMoney": 120, "inventory": {"wheat": 5, "hat": 0, "shell": 1}})");
    // The event carries gains only: wheat rose from 2 to 5 and shell from 0 to 1. The board,
    // absent from the reply, disappears without being mentioned.
    EXPECT_THAT(heard.take(), ElementsAre("beforeLevelChanged", R"(inventoryUpdated {"wheat":3,"shell":1})",
                                          "farmMoneyChanged", "farmStarsChanged", "levelChanged"));
    // The inventory of a reply replaces the old one, and an entry of 0, like the hat, isn't
    // stored.
    EXPECT_EQ(user.inventory().getJsonData(), json(R"({"wheat": 5, "shell": 1})"));
    EXPECT_TRUE(user.inventory().isNewItem(game.entity("shell")));
    EXPECT_FALSE(user.inventory().isNewItem(game.entity("wheat")));

    // The value reads 12 afterwards: the 9 stars of the reply and the 3 locked ones.
    user.lockFarmStars(3);
    EXPECT_EQ(player::User::instance().getUserValue("farmStars"), 12);
    EXPECT_EQ(player::User::instance().getUserValue("wheat"), 5);
    // An unknown name gives no value at all, which callers can tell from an amount of 0.
    EXPECT_EQ(user.getUserValue("gold"), std::nullopt);
    // An empty list is accepted in place of an empty object and clears the inventory.
    game.reply(R"({"inventory": [], "invEnlargeStage": 2})");
    EXPECT_EQ(user.inventory().getTotalPlacesTaken(), 0);
    EXPECT_EQ(user.getUserValue("invEnlargeStage"), 2);
}

// The new farm reuses the id 12, yet its building must not inherit the old market state. Inventory
// and clothes are missing from the record and so end up empty.
TEST_F(FarmUserTest, keepsNothingOfTheFarmThatWasLoadedBefore) {
    user.getFarmBuildingById("12")->params.marketDO = std::make_shared<MarketDO>();
    user.parse(json(R"({"builder": {"buildEntities": [{"id": 12, "tName": "mill_2"}]}})"));
    EXPECT_EQ(user.getFarmBuildingById("12")->params.marketDO, nullptr);
    EXPECT_TRUE(user.inventory().allItems().empty());
    EXPECT_TRUE(user.skinManager().currentItems().empty());
}

TEST_F(FarmUserTest, updatesAnEntityInPlaceAndKeepsItOnItsSlot) {
    const Ref<FarmBuilding> mill = user.getFarmBuildingById("12");
    // Of the three records only the mill becomes an entity: "gone" is unknown, and "collection" is
    // no building on the field.
    ASSERT_EQ(user.entities().size(), 1);
    // The position comes from mill_slot, which shares the tag, not from the 3 and 4 of the record.
    // The slot gives x 12, no y and r 1; the count of 2 is the minSlots of mill_1.
    EXPECT_THAT(std::tuple(mill->x, mill->y, mill->rotated, mill->params.slotsCount),
                testing::FieldsAre(12, 0, true, 2));

    // The id is text here and a number in the user record; both must mean the same building.
    game.reply(fmt::format(R"({{"buildEntities": [{{"id": "12", "tName": "mill_2",
        "params": {{"contracts": [{{"contract": "sow", "endTime": {}}}]}}}}]}})",
                           inSeconds(60)));
    // The reference taken before the reply sees the new level, so holders of a building needn't
    // look it up again after an upgrade.
    EXPECT_EQ(mill->info->name, "mill_2");
    EXPECT_FALSE(user.checkFarmHasCompletedItem());
    game.skipTime(60);
    EXPECT_TRUE(user.checkFarmHasCompletedItem());

    // From here on the building answers to 77 only. Removing 12 therefore leaves it standing, and
    // removing 77 takes it away.
    user.fixEntityId(mill->id.id, "77");
    game.reply(R"({"buildEntitiesRemoved": [12]})");
    EXPECT_EQ(user.getFarmBuildingByTag("mill"), mill);
    game.reply(R"({"buildEntitiesRemoved": [77]})");
    EXPECT_TRUE(user.entities().empty());
}

TEST_F(FarmUserTest, loadingAnotherFarmLeavesNothingOfTheOldOne) {
    game.reply(
        R"({"buildEntities": [{"tName": "collection", "params": {"collections": {"completed": ["coins_1"]}}}]})");
    user.parse(json(R"({"builder": {"buildEntities": [{"id": 5, "tName": "museum_0"}], "inventory": {}}})"));
    EXPECT_EQ(user.getFarmBuildingByTag("mill"), nullptr);
    EXPECT_FALSE(user.collection().isCompleted("coins_1"));
    EXPECT_THAT(user.inventory().allItems(), IsEmpty());
}

TEST_F(FarmUserTest, effectsShortenAWaitUnlessTheyAreCoolingDown) {
    const ContractData& sowing = *game.config().listContractsData.getByName("sow");
    FarmEffectsManager& effects = user.effectsManager();
    game.reply(R"({"effects": {"oil": 1, "wind": 1}})");
    // Both effects carry the tag "speed" that the contract asks for: 0.1 and 0.15 take a quarter
    // off 3600.
    EXPECT_EQ(sowing.getStageLengthWEffects(), 2700);
    EXPECT_EQ(effects.getResultTime({"oil"}, 100), 90);
    // Twelve times 0.1 would take off more than the whole wait, so the result stops at 0 instead
    // of going negative.
    game.reply(R"({"effects": {"oil": 12}})");
    EXPECT_EQ(sowing.getStageLengthWEffects(), 0);

    // Effects may also come as a list with amounts and end times. Two of wind make 0.3, but they
    // don't count while cooling down, so the wait is the full 3600. Passing false to getResultTime
    // leaves the cooldown out of account and gives 2520.
    game.reply(fmt::format(R"({{"effects": [{{"name": "wind", "q": 2, "endTime": {}}}]}})", inSeconds(4)));
    EXPECT_EQ(sowing.getStageLengthWEffects(), 3600);
    EXPECT_EQ(effects.getResultTime({"speed"}, 3600, false), 2520);
    HeardEvents heard(user, {Event::EFFECT_COOLDOWN});
    // Six seconds pass the end at 4, after which the effect counts again without another reply.
    game.player().seconds(6);
    EXPECT_EQ(heard.take().size(), 1);
    EXPECT_THAT(effects.activeColldown(), IsEmpty());
    EXPECT_EQ(sowing.getStageLengthWEffects(), 2520);
}

TEST_F(FarmUserTest, anEffectAddsToEachResourceOfAYield) {
    const player::RewardData& yield = game.config().listContractsData.getByName("sow")->reward;
    // One effect has no reward and the other doesn't exist, so there is no result rather than an
    // empty one.
    EXPECT_FALSE(FarmEffectsManager::rewardEffect({"oil", "unknown"}, yield, "finish"));
    // The entry "resource" stands for each resource in the yield, here wheat but not xp; farmMoney
    // is added as it is.
    EXPECT_THAT(FarmEffectsManager::rewardEffect({"double"}, yield, "finish").value().items("finish"),
                ElementsAre(player::RewardItem{"wheat", 1}, player::RewardItem{"farmMoney", 5}));
}

TEST_F(FarmUserTest, clothesReplaceWhatTheyOverlap) {
    const FarmSkinManager& skin = user.skinManager();
    // The hat covers the head, the coat body and arms. A sweater pushes out the coat, and a cape
    // overlaps both. Trying the hat again moves it to the end, and wheat, being no clothes,
    // changes nothing. Each try starts from the worn set, since tryItem doesn't alter it.
    for (const auto& [tried, worn] :
         {std::pair{"sweater", "hat sweater "}, {"cape", "cape "}, {"hat", "coat hat "}, {"wheat", "hat coat "}}) {
        std::string names;
        for (const BuildingDO* const item : skin.tryItem(game.entity(tried))) {
            names += item->name + " ";
        }
        EXPECT_EQ(names, worn);
    }
    EXPECT_TRUE(skin.hasClothesItem(game.entity("hat")));
    EXPECT_FALSE(skin.hasClothesItem(game.entity("cape")));
}

TEST_F(FarmUserTest, aZoneOpensOnceWithTheFirstReplyAfterItsRequirementsHold) {
    // The point is 3 and 4 away from the centre, exactly the radius of 5, so the edge belongs to
    // the zone. The next one is about 5.7 away.
    EXPECT_TRUE(user.zonesManager().isRevealed({13, 14}));
    EXPECT_FALSE(user.zonesManager().isRevealed({14, 14}));
    HeardEvents heard(user, {Event::ZONES_CHANGED});
    // Winning level 2 meets the requirement, but the zone opens with the next reply, and the
    // second reply doesn't announce it again.
    game.win(1);
    game.win(2);
    game.reply(R"({"xp": 41})");
    game.reply(R"({"xp": 42})");
    EXPECT_THAT(heard.take(), ElementsAre(R"(zonesChanged ["all"])"));
    // A radius of -1 covers the whole map.
    EXPECT_TRUE(user.zonesManager().isRevealed({9000, 14}));
}

TEST_F(FarmUserTest, aFamilyOfCollectionsGoesFromNewToItsMaximum) {
    CollectionsManager& manager = user.collection();
    const Ref<Collection> first = manager.getCollection("shells_1");
    const Ref<Collection> second = manager.getCollection("shells_2");
    // Each reply gives the full list of completed collections, not just the new ones.
    const auto complete = [](const char* names) {
        test::HeadlessFarm::reply(fmt::format(
            R"({{"buildEntities": [{{"tName": "collection", "params": {{"collections": {{"completed": [{}]}}}}}}]}})",
            names));
    };
    EXPECT_TRUE(first->newCollection && !second->newCollection);
    HeardEvents heard(user, {Event::COLLECTION_COMPLETED});

    complete(R"("shells_1")");
    EXPECT_TRUE(first->upgraded && !first->maimum);
    EXPECT_EQ(first->next.lock(), second);
    // With the second level done, the first gives up its upgraded mark and the second is the
    // maximum. The unknown name is ignored.
    complete(R"("shells_1", "shells_2", "gone")");
    EXPECT_TRUE(!first->upgraded && second->maimum);
    EXPECT_FALSE(first->locked());
    complete(R"("shells_1", "shells_2", "coins_1")");
    complete(R"("shells_1", "shells_2", "coins_1")");
    EXPECT_TRUE(first->locked());
    // One event for each of the three known collections; the repeated list and "gone" add none.
    EXPECT_EQ(heard.take().size(), 3);
}

TEST_F(FarmUserTest, marksTheItemsOfACollectionThatAreNewlyFound) {
    const Ref<Collection> shells = user.collection().getCollection("shells_1");
    HeardEvents heard(user, {Event::COLLECTIONS_ALERT, Event::ITEMS_FOUND});
    game.reply(R"({"inventory": {"wheat": 3, "shell": 1}})");
    // Wheat grew too, but only items of type collection_item are reported as found.
    EXPECT_THAT(heard.take(), ElementsAre("collectionsAlert", R"(itemsFound {"shell":1})"));
    EXPECT_FALSE(shells->availableComplete());
    EXPECT_TRUE(user.collection().isAlertShow());
    // Marking the first level as shown also settles the second, which needs the same shell.
    user.collection().alertShowed(*shells);
    EXPECT_FALSE(user.collection().isAlertShow());
    EXPECT_THAT(user.collection().getCollection("shells_2")->alertItems(), IsEmpty());

    // A shell that comes with a full farm counts as already known, so the next reply with the same
    // amount raises no alert.
    game.reply(R"({"full": true, "buildEntities": [{"tName": "collection"}], "inventory": {"shell": 1}})");
    game.reply(R"({"inventory": {"wheat": 1, "shell": 1}})");
    EXPECT_FALSE(user.collection().isAlertShow());

    // Suppresses itemsFound only; the alert still goes out. The second shell also meets the price
    // of shells_1.
    user.collection().skipOpenItemFound(true);
    game.reply(R"({"inventory": {"shell": 2}})");
    EXPECT_THAT(heard.take(), ElementsAre("collectionsAlert"));
    EXPECT_TRUE(shells->availableComplete());
}

}  // namespace
}  // namespace game::farm
