// The catalogue, tasks and live events that come with the game.
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "platform/engine/Resources.h"
#include "player/billing/BillingItemManager.h"
#include "player/config/GameConfig.h"
#include "player/events/GameEventsManager.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/user/User.h"
#include "services/text/T.h"
#include "shell/Repository.h"
#include "tests/player/ShopServer.h"
#include "tests/services/text/loadTexts.h"

namespace game::player {
namespace {

using services::T;

Value embeddedCatalogue() {
    using services::LocalDataUtil;
    return shell::Repository::getInstance()
        ->localDataUtil()
        .forceGetResponse("config.game", LocalDataUtil::Copy::Embedded)
        .edit("response")
        .edit("billingItems");
}

TEST(EmbeddedEconomy, HasAllItsTextsInBothLanguages) {
    test::HeadlessPlayer game;
    const Value catalogue = embeddedCatalogue();
    for (const char* lang : {"en", "ru"}) {
        test::loadTexts(lang);
        for (const Value& record : catalogue.items()) {
            const BillingItem item(record);
            EXPECT_TRUE(T::existsId(record["title"].asString()) && T::existsId(record["description"].asString()));
            EXPECT_EQ((item.title() + item.description()).find("not found"), std::string::npos) << item.nameItem();
        }
        for (const TasksConfig* config :
             {&GameConfig::instance().tasks, static_cast<TasksConfig*>(&GameConfig::instance().events)}) {
            for (const Ref<TaskData>& task : config->taskArray()) {
                EXPECT_TRUE(T::existsId(task->title) && T::existsId(task->descr)) << task->name;
            }
        }
        EXPECT_TRUE(T::existsId("standInStore_price"));
    }
}

TEST(EmbeddedEconomy, EveryItemForCoinsGrantsSomethingOffline) {
    test::HeadlessPlayer game({.user = R"({"currency": {"coins": 99999}, "lives": {"lives": 1, "maxLives": 5}})"});
    const auto buyer = make<test::Buyer>();
    const auto belongings = [] {
        const Value& record = LocalUserProcessor::instance().getUser();
        return Value::map({{"boosters", record["boosters"]}, {"lives", record["lives"]}}).clone();
    };
    const Value catalogue = embeddedCatalogue();
    for (const Value& record : catalogue.items()) {
        // Packs of farm money need the farm's modules.
        if (record["priceCoins"].asInt() > 0 && BillingItem(record).type() != BillingItem::ShopType::FarmMoney) {
            const Value before = belongings();
            buyer->buy(record["name"].asString());
            game.player().frames(3);
            EXPECT_EQ(std::exchange(buyer->heard, {}), std::vector<std::string>{"success"})
                << record["name"].asString();
            EXPECT_NE(belongings(), before) << record["name"].asString();
        }
    }
}

TEST(EmbeddedEconomy, ABiggerPackOfCoinsIsAlwaysTheBetterBuy) {
    test::HeadlessPlayer game;
    const auto packs = BillingItemManager::getInstance().getShopCoins(0, 0, BillingItem::ShopType::Coins);
    ASSERT_GT(packs.size(), 2U);
    for (size_t i = 1; i < packs.size(); ++i) {
        EXPECT_GT(packs[i]->count() * packs[i - 1]->priceFb(), packs[i - 1]->count() * packs[i]->priceFb());
    }
}

TEST(EmbeddedEconomy, EachWeeklyEventRunsOnceAWeek) {
    test::HeadlessPlayer game;
    game.skipTime(2.5 * 86400);  // to Monday
    for (int level = 1; level <= 35; ++level) {
        game.win(level);
    }
    std::map<std::string, std::set<int64_t>> runs;
    for (int visit = 0; visit < 28 * 2; ++visit) {
        game.player().seconds(1.2);
        for (const Ref<UserGameEvent>& event : User::instance().events().getActiveEvents()) {
            runs[event->name()].insert(event->endTime());
        }
        game.skipTime(12 * 3600);
    }
    for (const char* weekly : {"e_red_harvest", "e_star_hunt", "e_weekend_fair"}) {
        EXPECT_EQ(runs[weekly].size(), 4U) << weekly;
    }
    EXPECT_EQ(runs["e_forest_trail"].size(), 2U);
    EXPECT_EQ(game.log.takeErrors(), "");
}

}  // namespace

}  // namespace game::player
