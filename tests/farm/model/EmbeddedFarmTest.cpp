// The farm that comes with the game: content/farm.
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <cstdlib>
#include <set>

#include "farm/model/commands/BuildingCommands.h"
#include "farm/model/tasks/FarmGoal.h"
#include "platform/base/random.h"
#include "player/config/GameConfig.h"
#include "player/rewards/Reward.h"
#include "player/user/User.h"
#include "tests/farm/model/FarmBot.h"
#include "tests/player/ShopServer.h"

namespace game::farm {
namespace {

using test::FarmBot;
using test::HeadlessFarm;

/// With FARM_SEED set, the tests of the bots play with that seed and print their progress.
const char* chosenSeed() {
    return std::getenv("FARM_SEED");
}

void seedBots() {
    seedRandom(chosenSeed() ? std::strtoull(chosenSeed(), nullptr, 10) : 1);
}

void printProgress(const FarmBot& bot) {
    if (!chosenSeed()) {
        return;
    }
    auto rows = bot.milestones;
    rows.emplace(rows.size() + 1, bot.now());
    fmt::print("the last row is the end\nfarm level  minutes  puzzle levels  orders  money\n");
    for (const auto& [level, at] : rows) {
        fmt::print("{:10} {:8} {:14} {:7} {:6}\n", level, at.seconds / 60, at.puzzleLevels, at.orders, at.farmMoney);
    }
}

TEST(EmbeddedFarm, ABotGetsEverythingWithTheStarsOfThePuzzleLevels) {
    HeadlessFarm game;
    seedBots();
    FarmBot bot(game);
    for (int turns = 0; turns < 1000 && !bot.remaining().empty() && !HasFailure(); ++turns) {
        bot.takeTurn();
    }
    printProgress(bot);
    EXPECT_EQ(fmt::to_string(fmt::join(bot.remaining(), " ")), "");
    EXPECT_EQ(game.log.takeErrors(), "");
    EXPECT_LT(bot.milestones[2].seconds, 3 * 60);
    EXPECT_LT(bot.milestones[3].seconds, 10 * 60);
    EXPECT_GT(bot.now().puzzleLevels, 60) << "stars should be worth winning until the last location";
}

TEST(EmbeddedFarm, TheListOfTasksAloneLeadsABotToTheLastLevel) {
    constexpr int LAST_LEVEL = 10;
    HeadlessFarm game;
    seedBots();
    FarmBot bot(game, FarmBot::Wants::ListedTasks);
    for (int turns = 0; turns < 400 && game.user().level() < LAST_LEVEL && !HasFailure(); ++turns) {
        bot.takeTurn();
        // On the first level, the only task may be under way, for a few seconds.
        EXPECT_TRUE(game.user().level() == 1 || !bot.tasksToBegin().empty())
            << "nothing to begin on level " << game.user().level() << " after " << bot.now().seconds << " seconds";
    }
    printProgress(bot);
    EXPECT_EQ(game.user().level(), LAST_LEVEL);
    EXPECT_EQ(game.log.takeErrors(), "");
}

/// This task and all that had to be finished before it.
std::set<std::string> finishedWith(const player::TaskData& task) {
    std::set<std::string> finished{task.name};
    for (const player::GlobalRequirementItem& needed : task.requirements.requirements) {
        if (needed.type == player::GlobalRequirementItem::QUEST) {
            finished.merge(finishedWith(*player::GameConfig::instance().tasks.getByName(needed.name)));
        }
    }
    return finished;
}

int farmLevelOf(const player::TaskData& task) {
    return std::abs(task.reward.getCount(player::RewardAction::START, player::RewardNames::FARM_LEVEL));
}

TEST(EmbeddedFarm, ANewTaskOfASpeechIsInTheListWhenTheSpeechIsHeard) {
    const HeadlessFarm game;
    const player::GameConfig& config = player::GameConfig::instance();
    int newTasks = 0;
    for (const Ref<player::ScenarioData>& speech : config.speakConfig.listData) {
        for (const player::ScenarioStepItem& step : speech->speakArrayByAct.at(1)) {
            const Ref<player::TaskData> next = config.tasks.getByName(step.text("quest"));
            if (!next) {
                continue;
            }
            ++newTasks;
            const player::TaskData& heardWith = *config.tasks.getByName(speech->trigger.value);
            const std::set<std::string> finished = finishedWith(heardWith);
            EXPECT_LE(farmLevelOf(*next), farmLevelOf(heardWith)) << next->name;
            for (const player::GlobalRequirementItem& needed : next->requirements.requirements) {
                EXPECT_TRUE(needed.type != player::GlobalRequirementItem::QUEST || finished.contains(needed.name))
                    << next->name << " also waits for " << needed.name;
            }
        }
    }
    EXPECT_GT(newTasks, 0);
}

/// A task's button begins the next level of its building, whichever the task asks for.
TEST(EmbeddedFarm, ATaskForALaterLevelOfABuildingWaitsForTheLevelBefore) {
    const HeadlessFarm game;
    int laterLevels = 0;
    for (const Ref<player::TaskData>& task : player::GameConfig::instance().tasks.taskArray()) {
        for (const player::TaskDataGoal& goal : task->goal) {
            if (goal.type == FarmGoal::ON_FIELD && goal.level > 1) {
                ++laterLevels;
                EXPECT_TRUE(std::ranges::any_of(task->requirements.requirements, [&](const auto& needed) {
                    return needed.tag == goal.name && needed.level == goal.level - 1;
                })) << task->name;
            }
        }
    }
    EXPECT_GT(laterLevels, 20);
}

/// Whether the good comes from one of these buildings, by their tags and levels, and so do the goods that it takes.
bool canMake(std::string_view good, const std::map<std::string, int>& built) {
    const FarmGameConfig& config = FarmGameConfig::instance();
    const auto isMadeHere = [&](const BuildingDO* maker) {
        const auto level = built.find(maker->tag);
        return level != built.end() && level->second >= maker->level;
    };
    const auto isThere = [&](const player::RewardItem& taken) {
        const BuildingDO* const info = config.buildingInfo.getByName(taken.itemName);
        const bool isSupply = taken.itemName == "water" || taken.itemName == "rune";  // which the player gets anyway
        return !info || info->type != EntityType::TYPE_RESOURCE || isSupply || canMake(taken.itemName, built);
    };
    const auto recipes = config.listContractsData.getAllByRewardItemName(player::RewardAction::FINISH, good);
    return std::ranges::any_of(recipes, [&](const ContractData* recipe) {
        return std::ranges::any_of(config.buildingInfo.getAllBuildingsByContracts({recipe}), isMadeHere) &&
               std::ranges::all_of(recipe->reward.items(FarmAction::CREATE), isThere);
    });
}

TEST(EmbeddedFarm, ATaskAsksOnlyForGoodsThatTheTasksBeforeItHaveMadePossible) {
    const HeadlessFarm game;
    const player::TasksConfig& tasks = player::GameConfig::instance().tasks;
    for (const Ref<player::TaskData>& task : tasks.taskArray()) {
        std::map<std::string, int> built;
        for (const std::string& name : finishedWith(*task)) {
            for (const player::TaskDataGoal& goal : tasks.getByName(name)->goal) {
                if (goal.type == FarmGoal::ON_FIELD) {
                    built[goal.name] = std::max(built[goal.name], goal.level);
                }
            }
        }
        for (const player::TaskDataGoal& goal : task->goal) {
            EXPECT_TRUE(!FarmGoal::isProduction(goal) || canMake(goal.name, built)) << task->name << ": " << goal.name;
        }
    }
}

TEST(EmbeddedFarm, BuildingsStandOnTheFieldAndNotOnEachOther) {
    HeadlessFarm game;
    std::map<std::string, const BuildingDO*> byTag;
    for (const BuildingDO* info : game.config().buildingInfo.all()) {
        // Animals stand on their grassland.
        if (info->initalX + info->initalY > 0 && info->tag != "grassland") {
            byTag.emplace(info->tag, info);
        }
    }
    ASSERT_GT(byTag.size(), 40U);
    for (const auto& [tag, a] : byTag) {
        for (const Point corner : test::groundCorners(*a)) {
            EXPECT_TRUE(corner.x > 0 && corner.x < 4096 && corner.y > 0 && corner.y < 3072) << tag;
        }
        for (const auto& [otherTag, b] : byTag) {
            EXPECT_FALSE(tag < otherTag && a->initalX < b->initalX + b->w && b->initalX < a->initalX + a->w &&
                         a->initalY < b->initalY + b->l && b->initalY < a->initalY + a->l)
                << tag << " overlaps " << otherTag;
        }
    }
}

/// What the text "farm_factory_upgrade" promises.
TEST(EmbeddedFarm, AWorkshopsUpgradeBringsNewRecipesAndMoreSlotsToBuy) {
    const HeadlessFarm game;
    int promises = 0;
    for (const BuildingDO* const info : game.config().buildingInfo.all()) {
        const BuildingDO* const next = info->upgradeDO;
        if (next && next->params.getParam("upTabDesc") == "farm_factory_upgrade") {
            ++promises;
            EXPECT_GT(next->productNames.size(), info->productNames.size()) << next->name;
            for (int slots = info->maxSlots() + 1; slots <= next->maxSlots(); ++slots) {
                const std::string action = fmt::format("buySlot{}", slots);
                EXPECT_TRUE(next->getBuySlotReward(action).hasAction(action)) << next->name;
            }
            EXPECT_GT(next->maxSlots(), info->maxSlots()) << next->name;
        }
    }
    EXPECT_EQ(promises, 12);
}

TEST(EmbeddedFarm, LootboxesGiveEveryPieceOfClothingOnceButForTheLastLevelsPresent) {
    HeadlessFarm game({.user = R"({"currency": {"coins": 9999},
                                   "builder": {"full": true, "inventory": {"rune": 999}, "buildEntities": []}})"});
    const auto buyer = make<test::Buyer>();
    for (int round = 0; round < 8; ++round) {
        for (const char* box : {"lootbox_cosmetic_small", "lootbox_cosmetic_big"}) {
            buyer->buy(box);
            game.player().frames(3);
        }
    }
    EXPECT_THAT(buyer->heard, testing::AllOf(testing::SizeIs(16), testing::Each("success")));
    for (const BuildingDO* clothes : game.config().buildingInfo.getAllWithType(EntityType::TYPE_CLOTHES)) {
        EXPECT_EQ(game.user().inventory().getCountName(clothes->name),
                  clothes->params.getParam("buyable") != "free" && clothes->name != "golden_crown")
            << clothes->name;
    }
}

TEST(EmbeddedFarm, ACancelledOrderIsRefilledAtEveryFarmLevel) {
    for (int level = 2; level <= 10; ++level) {
        HeadlessFarm game({.user = fmt::format(R"({{"currency": {{"coins": 999}}, "builder": {{"full": true,
            "farmLevel": {}, "buildEntities": [{{"id": 1, "tName": "board_1"}}]}}}})",
                                               level)});
        const auto market = make<MarketManager>();
        game.player().frames(5);
        for (int slot = 0; slot < market->getSellSlotsAvailable(); ++slot) {
            SCOPED_TRACE(testing::Message() << "level " << level << ", slot " << slot);
            const Ref<const MarketPackConfigDO> order = market->marketDo()->getSellLots(slot);
            ASSERT_TRUE(order);
            market->cancelSellPack(*order);
            market->speedUpCancelledSellPackRefresh(*order);
            game.player().frames(3);
            EXPECT_TRUE(market->marketDo()->getSellLots(slot));
            EXPECT_FALSE(market->marketDo()->isSellPackCancelled(slot));
        }
    }
}

TEST(EmbeddedFarm, GoodsThatWaitBehindASpeedUpKeepWhatTheFountainSaves) {
    HeadlessFarm game({.user = R"({"builder": {"full": true, "effects": [{"name": "factory_speed", "q": 1}],
                                               "buildEntities": [{"id": 1, "tName": "windmill_1"}]}})"});
    const FarmBuildingID windmill{"1"};
    for (int i = 0; i < 2; ++i) {
        game.call(make<MethodContractStart>(windmill, "flour", /*tutorial=*/true));
    }
    game.call(make<MethodContractBoost>(windmill, 0, 1, /*tutorial=*/true));
    const std::vector<Contract>& queue = game.user().getFarmBuildingById("1")->params.contracts;
    ASSERT_EQ(queue.size(), 2U);
    EXPECT_NEAR(queue[1].endTime - queue[0].endTime, 18, 0.01);
    EXPECT_EQ(queue[1].getStageLengthWEffects(), 18) << "the length of its bar";
}

TEST(EmbeddedFarm, APackOfFarmMoneyIsPaidForOnce) {
    HeadlessFarm game;
    const int coins = player::User::instance().currency().coins;
    const int money = game.user().farmMoney();
    const auto buyer = make<test::Buyer>();
    buyer->buy("farm_money_1");
    game.player().frames(3);
    EXPECT_EQ(coins - player::User::instance().currency().coins, 40);
    EXPECT_EQ(game.user().farmMoney() - money, 200);
}

}  // namespace
}  // namespace game::farm
