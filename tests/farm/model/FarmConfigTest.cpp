/*
 * Checks how JSON settings become linked building, contract and effect records, and how prices,
 * styles and level presents are derived from such rows. The building tests let HeadlessFarm parse
 * a shared text and then follow the links from record to record. The other tests mostly build one
 * object from a few rows, and their expected values can be worked out from those rows.
 */
#include <gmock/gmock.h>

#include "player/config/GameConfig.h"
#include "tests/farm/model/HeadlessFarm.h"

namespace game::farm {
namespace {

using test::HeadlessFarm;
using test::json;
using testing::ElementsAre;

template <class Records>
std::vector<std::string> namesOf(const Records& records) {
    std::vector<std::string> names;
    for (const auto* const record : records) {
        names.push_back(record->name);
    }
    return names;
}

// uName names the next level. The ring upgrades into itself, so a search for its last level has to
// stop when it comes round, at ring_b from ring_a. The cow belongs to the shed by tag, and one of
// its contracts does not exist.
constexpr const char* BUILDINGS = R"({
    "contracts": [
        {"name": "milking", "reward": {"finish": [{"items": [{"item": "xp", "q": 10}, {"item": "milk", "q": 3}]}]}}],
    "effects": [{"name": "oil", "tag": "speed", "power": 0.25}],
    "buildEntities": [
        {"name": "milk", "type": "resource"},
        {"name": "cow", "type": "factory", "contracts": ["milking", "unknown"], "params": {"parentId": "cowshed"}},
        {"name": "site_0", "tag": "cowshed", "level": 0, "uName": "site_1", "params": {"construct": 1}},
        {"name": "site_1", "tag": "cowshed", "level": 1, "uName": "shed_2", "params": {"construct": 1}},
        {"name": "shed_2", "tag": "cowshed", "level": 2, "uName": "shed_3", "type": "building",
         "reward": {"create": [{"items": [{"item": "farmLevel", "q": -5}]}], "finish": [{"items": [{"item": "oil", "q": 1}]}]}},
        {"name": "shed_3", "tag": "cowshed", "level": 3,
         "reward": {"create": [{"items": [{"item": "farmLevel", "q": -5}]}], "finish": [{"items": [{"item": "oil", "q": 1}]}]}},
        {"name": "ring_a", "tag": "ring", "uName": "ring_b"}, {"name": "ring_b", "tag": "ring", "uName": "ring_a"}]})";

TEST(FarmConfig, linksTheLevelsOfABuildingAndItsProducts) {
    const HeadlessFarm game(BUILDINGS, "{}");
    const BuildingDO& shed = game.entity("shed_3");
    EXPECT_EQ(game.entity("site_0").lastUpgradeDO, &shed);
    EXPECT_EQ(shed.parentDO->name, "shed_2");
    EXPECT_EQ(game.entity("ring_a").lastUpgradeDO->name, "ring_b");
    // Milking also gives xp, which does not count as a product, and the unknown contract adds
    // nothing. The shed gets its milk through the cow, whose parentId is its tag.
    EXPECT_THAT(game.entity("cow").productNames, ElementsAre("milk"));
    EXPECT_THAT(shed.productNames, ElementsAre("milk"));
    // Construction levels do not raise the visible level: shed_2 at level 2 still shows 1, and
    // shed_3 shows 2.
    EXPECT_THAT((std::vector{game.entity("site_1").viewLevel(), game.entity("shed_2").viewLevel(), shed.viewLevel()}),
                ElementsAre(1, 1, 2));
    EXPECT_THAT(namesOf(game.config().buildingInfo.getAllBuildingsUnlockAtLevel(5)), ElementsAre("shed_3"));
    EXPECT_EQ(shed.icon() + " " + game.entity("milk").icon(), "buildings/shed_3 milk");

    const FarmEffectsDOManager& effects = game.config().farmEffects;
    // Finishing shed_2 and shed_3 gives one oil each, so the total is 2 * 0.25 = 0.5.
    EXPECT_EQ(effects.getTotalEffectPowerForInfo(shed, "finish", *effects.getByName("oil")), 0.5F);
}

TEST(FarmConfig, aReloadReplacesTheListsThatItHasAndKeepsOldRecordsAlive) {
    HeadlessFarm game(BUILDINGS, "{}");
    const ContractData& old = *game.config().listContractsData.getByName("milking");
    // Of two records named milking the first wins, as stageLength 7 shows. The cow is not in the
    // reloaded text, yet its contract must now point to the new record.
    game.config().parse(json(R"({"builder": {"contracts": [
        {"name": "milking", "stageLength": 7}, {"name": "bad", "reward": {"finish": 3}}, 4, {"name": "milking"}]}})"));

    EXPECT_THAT(game.log.takeErrors(), testing::HasSubstr("\"contracts\" is malformed"));
    EXPECT_THAT(namesOf(game.config().listContractsData.all()), ElementsAre("milking"));
    EXPECT_EQ(game.entity("cow").contracts.at(0)->stageLength, 7);
    EXPECT_EQ(old.produceCount(), 3);
}

TEST(BuildingStyle, takesAMissingPartFromTheOneBefore) {
    for (const auto& [text, parts] : {std::pair{"", "//"}, {"a", "a/a/a"}, {"a.b", "a/b/b"}, {"a.b.c.d", "a/b/c"}}) {
        const BuildingStyle style(text);
        EXPECT_EQ(style.artArm + "/" + style.artFrame + "/" + style.iconName, parts);
    }
}

TEST(TimePriceData, isLinearBetweenItsRowsAndBeyondTheLast) {
    // The later time stands first, so the result must not depend on the order of the rows.
    constexpr const char* RISING = R"([{"time": 3600, "price": 10}, {"time": 60, "price": 1}])";
    const struct {
        const char* rows;
        int input;
        float multiplier;
    } cases[] = {
        {RISING, 0, 0},
        {RISING, 30, 1},
        {RISING, 1800, 5.4237285F},
        {RISING, 7200, 19.152542F},
        {R"([{"time": 60, "price": 2}, {"time": 3600, "price": 2}])", 9000, 2},
        {R"([{"time": 60, "price": 3}])", 61, -1},
        {R"([{"time": 60, "price": 3}, {"time": 60, "price": 4}, {"time": 120}])", 90, 2.5F},
        {"[]", 5, 0},
    };
    // With RISING, 1800 gives 1 + 9 * 1740 / 3540 = 5.42, and 7200 goes on with the same slope: 10
    // + 9 * 3600 / 3540 = 19.15. A single row has no slope, so a time past it gives -1.
    for (const auto& each : cases) {
        EXPECT_EQ(TimePriceData(json(each.rows), "time", "price").calculatePriceMultiplierFloat(each.input),
                  each.multiplier)
            << each.rows << " at " << each.input;
    }
}

TEST(TimePriceData, pricesABoostByItsOwnCostOrTheDefault) {
    const HeadlessFarm game(R"({"timePriceData": [{"time": 60, "price": 1}, {"time": 3600, "price": 10}],
        "defaultRewardBoost": {"boost": [{"items": [{"item": "coins", "q": -1, "m": 1}]}]}})",
                            "{}");
    const player::RewardData own(json(R"({"boost": [{"items": [{"item": "coins", "q": -3, "m": 0.5}]}]})"));
    EXPECT_EQ(game.config().contractTimePrice.boostPrice(1800, {}), 5);
    EXPECT_EQ(game.config().buildingTimePrice.boostPrice(1800, own), 9);
    EXPECT_EQ(TimePriceData(json(R"([{"time": 60}])"), "time", "price").boostPrice(61, {}), 0);
}

TEST(FarmLevels, handOutTheirPresentsAtEqualSteps) {
    FarmLevelDOManager levels;
    levels.parse(json(R"([{"farmLevel": 2, "xp": 1000, "reward": [{}, {}, {}]}, {"farmLevel": 3, "xp": 50}])"));
    const auto presents = [&](int level, int from, int to) {
        std::string ranges;
        for (const auto& present : FarmLevelDOManager::getRewardsBetween(levels.getLevelData(level), from, to)) {
            ranges += std::to_string(present->xpFrom) + (present->isProgressReward ? "-" : "=") +
                      std::to_string(present->xpTo) + " ";
        }
        return ranges;
    };
    // The presents fall at 333, 666 and 1000 xp. The first range starts at the 200 already earned,
    // and the last present is not a progress reward.
    EXPECT_EQ(presents(2, 200, 1200), "200-333 333-666 666=1000 ");
    // The present at 333 is already behind, and 665 is one short of the next.
    EXPECT_EQ(presents(2, 333, 665), "");
    EXPECT_EQ(presents(3, 0, 50), "");
    // Level 45 is past the table and yields one above its last row, with the largest 32-bit int as
    // its xp.
    EXPECT_EQ(levels.getLevelData(45).level, 4);
    EXPECT_EQ(levels.getLevelXP(4), 2147483647);
}

}  // namespace
}  // namespace game::farm
