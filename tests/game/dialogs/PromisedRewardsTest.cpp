// Whatever the shipped content gives, the player's record must get exactly what the dialogs have shown.
#include <gmock/gmock.h>

#include <cmath>

#include "farm/field/farmStateDialogs.h"
#include "farm/model/FarmGameEvent.h"
#include "farm/model/offline/FarmLocalUserModule.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItemManager.h"
#include "player/commands/RewardCommands.h"
#include "player/config/GameConfig.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "shell/Repository.h"
#include "tests/game/dialogs/sampleEvents.h"
#include "tests/game/farm/FarmGame.h"
#include "widgets/rewards/IItemCount.h"
#include "widgets/shop/rewardsOfItem.h"

namespace game::test {
namespace {

using Amounts = std::map<std::string, int>;
using player::RewardNames;

Amounts toAmounts(const Value& counts) {
    Amounts amounts;
    for (const auto& [name, count] : counts.entries()) {
        amounts[name] = count.asInt();
    }
    return amounts;
}

/// What the player owns, by the record that is saved. Unlimited lives count in seconds.
Amounts belongings() {
    const Value& farm = farm::FarmLocalUserModule::instance().builder();
    Amounts amounts = toAmounts(farm["inventory"]);
    amounts.merge(toAmounts(player::M3LocalUserModule::instance().getBoosters()));
    amounts[RewardNames::FARM_MONEY] = farm[RewardNames::FARM_MONEY].asInt();
    amounts[RewardNames::COINS] = player::LocalUserProcessor::instance().getCurrency()[RewardNames::COINS].asInt();
    const double now = player::TimeUtil::instance().serverTimeMs();
    const double until = player::M3LocalUserModule::instance().getLives()["unlimitedLifeExpirationTime"].asDouble();
    amounts[RewardNames::UNLIMITED_LIVES] = static_cast<int>(std::max(until - now, 0.0) / 1000);
    return amounts;
}

/// Leaves out what was paid.
Amounts gainedSince(const Amounts& before) {
    constexpr int SHORTEST_LIVES = 600;
    Amounts gained;
    for (auto [name, amount] : belongings()) {
        amount -= before.contains(name) ? before.at(name) : 0;
        if (name == RewardNames::UNLIMITED_LIVES) {  // they have been running out meanwhile
            amount = static_cast<int>(std::lround(static_cast<double>(amount) / SHORTEST_LIVES)) * SHORTEST_LIVES;
        }
        if (amount > 0) {
            gained[name] = amount;
        }
    }
    return gained;
}

void addShown(const display::DisplayObject& object, Amounts& amounts) {
    if (!object.visible()) {
        return;
    }
    if (const auto* const item = dynamic_cast<const widgets::IItemCount*>(&object)) {
        amounts[item->iconName()] += item->count();
    } else if (const auto* const container = dynamic_cast<const display::DisplayObjectContainer*>(&object)) {
        for (int i = 0; i < container->numChildren(); ++i) {
            addShown(*container->getChildAt(i), amounts);
        }
    }
}

/// The rewards that can be seen in a dialog.
Amounts shownIn(std::string_view dialog) {
    Amounts amounts;
    if (const auto window = FarmGame::dialogs().getWindow(dialog)) {
        addShown(*window, amounts);
    }
    return amounts;
}

struct PromisedRewards : testing::Test {
    Amounts waitForRewards(std::string_view dialog) {
        game.waitUntil(std::string(dialog) + " shows its rewards", [&] { return !shownIn(dialog).empty(); });
        return shownIn(dialog);
    }

    FarmGame game{FarmGame::Outside};
};

TEST_F(PromisedRewards, APresentOfTheFarmShowsWhatWasDrawn) {
    Ref<farm::FarmLevelRewardData> present;
    const auto listener = make<Object>();
    const Hold listening =
        game.user().listen(farm::FarmGameEvent::LEVEL_REWARD,
                           Delegate<void(events::Event&)>::closure(listener.get(), [&](events::Event& event) {
                               present = event.data().asObject<farm::FarmLevelRewardData>();
                           }));
    const std::string_view dialog = farm::FARM_LEVEL_REWARD_DIALOG.id;
    int presents = 0;
    while (&game.user().nextLevelDO() != &game.config().farmLevels.maxLevel()) {
        const farm::FarmLevelDO& next = game.user().nextLevelDO();
        for (const auto& due : farm::FarmLevelDOManager::getRewardsBetween(next, 0, next.xp)) {
            SCOPED_TRACE(testing::Message() << "level " << next.level << ", at " << due->xpTo);
            const Amounts before = belongings();
            game.give("xp", due->xpTo - game.user().xp());
            ASSERT_TRUE(present);
            game.dialogs().createWindow(farm::FARM_LEVEL_REWARD_DIALOG, make<farm::DovizudivFarmLevelRewardDialogParam>(
                                                                            std::exchange(present, nullptr)));
            EXPECT_EQ(waitForRewards(dialog), gainedSince(before));
            if (++presents == 8) {
                game.player().seconds(1);
                game.picture("present-with-finds");
            }
            game.dialogs().closeWindow(dialog);
            game.waitUntilGone(dialog);
        }
    }
    EXPECT_GT(presents, 20);
}

TEST_F(PromisedRewards, AnEventShowsASurpriseUntilItIsDrawn) {
    const std::string_view dialog = player::EVENT_REWARD_DIALOG.id;
    std::vector<std::string> surprises;
    for (const Ref<player::TaskData>& event : player::GameConfig::instance().events.taskArray()) {
        const player::RewardAction* const reward = event->reward.getActionNyName(player::RewardAction::FINISH);
        if (!reward || static_cast<const player::GameEventData&>(*event).isTournamentEvent()) {
            continue;
        }
        SCOPED_TRACE(event->name);
        const auto params = paramsOfEvent(event->name, event->goal.front().value);
        const Amounts before = belongings();
        game.dialogs().createWindow(player::EVENT_REWARD_DIALOG, params);
        Amounts shown = waitForRewards(dialog);
        game.player().seconds(1.3);
        game.picture("event-reward-" + event->name);
        EXPECT_EQ(gainedSince(before), Amounts());
        game.tap(dialog);
        if (shown.contains(RewardNames::SURPRISE)) {
            surprises.push_back(event->name);
            game.waitUntil("the surprise is drawn", [&] {
                shown = shownIn(dialog);
                return !shown.empty() && !shown.contains(RewardNames::SURPRISE);
            });
            game.player().seconds(1.3);
            game.picture("event-surprise-" + event->name);
            EXPECT_TRUE(game.find(dialog));
            game.tap(dialog);
        }
        game.waitUntilGone(dialog);
        EXPECT_EQ(gainedSince(before), shown);
    }
    EXPECT_THAT(surprises, testing::ElementsAre("e_weekend_fair"));
}

TEST_F(PromisedRewards, ACollectionThatIsCompletedAgainGivesAChest) {
    std::set<std::string> families;
    for (const farm::CollectionData* const data : game.config().listCollectionsData.all()) {
        families.insert(std::string(data->params.type()));
        for (int times = 0; times < 2; ++times) {
            for (const player::RewardItem& item : data->reward.items(farm::FarmAction::CREATE)) {
                game.give(item.itemName, -item.q);
            }
        }
    }
    game.enter();
    FarmGame::dialogs().closeAll();
    const std::string_view chest = farm::LOOTBOX_REWARD_DIALOG.id;
    const auto complete = [&](const std::string& family, int level) {
        const auto* const data = game.config().listCollectionsData.getByTypeAndLevel(family, level);
        game.takeRequests();
        game.user().collection().getCollection(data->name)->complete();
        game.player().frames(10);
        return game.takeRequests();
    };
    for (const std::string& family : families) {
        SCOPED_TRACE(family);
        const int highest = farm::CollectionsManager::getMaxLevel(family);
        for (int level = 1; level <= highest; ++level) {
            EXPECT_THAT(complete(family, level), testing::ElementsAre(farm::COLLECTION_COMPLETED_DIALOG.id));
            FarmGame::dialogs().closeAll();
            game.player().seconds(0.5);
        }
        const Amounts before = belongings();
        EXPECT_THAT(complete(family, highest), testing::ElementsAre(chest));
        game.waitFor("lootbox");
        game.player().seconds(0.8);
        game.tap(chest);
        EXPECT_EQ(waitForRewards(chest), gainedSince(before));
        game.player().seconds(1.2);
        game.picture("chest-of-" + family);
        game.tap(chest);
        game.waitUntilGone(chest);
    }
}

/// Also those that are paid by a video, which their name says.
TEST_F(PromisedRewards, AShopItemGivesWhatItsTileAndItsDialogShow) {
    game.give("coins", 9999);
    game.give("rune", 99);
    for (const farm::BuildingDO* const item :
         game.config().buildingInfo.getAllWithType(farm::EntityType::TYPE_CLOTHES)) {
        if (item->params.getParam("rarity") == "common") {
            game.give(item->name, 1);  // which a lootbox can't give again
        }
    }
    const auto buyer = make<Object>();
    const Value config = shell::Repository::getInstance()->localDataUtil().forceGetResponse(
        "config.game", services::LocalDataUtil::Copy::Embedded);
    for (const Value& record : config["response"]["billingItems"].items()) {
        const Ref<player::BillingItem> item =
            player::BillingItemManager::getInstance().getItemById(record["name"].asString());
        if (item->isRealPayment() || item->hasReward("Life") || item->hasReward(RewardNames::RESTORE_LIFE)) {
            continue;
        }
        SCOPED_TRACE(item->nameItem());
        Amounts promised;
        for (const player::Reward& reward : widgets::rewardsOfItem(*item)) {
            promised[reward.name] = reward.countPlusExtras();
        }
        std::optional<Amounts> bought;
        const Amounts before = belongings();
        player::BillingApi::getInstance().buy(
            item,
            player::BillingSuccessCallback::closure(
                buyer.get(), [&](const player::BillingApiSuccessData& data) { bought = toAmounts(data.rewardsData); }),
            {});
        game.player().frames(5);
        ASSERT_TRUE(bought);
        std::erase_if(*bought, [](const auto& entry) { return entry.second <= 0; });
        std::erase_if(promised, [](const auto& entry) { return entry.second <= 0; });
        EXPECT_EQ(gainedSince(before), item->hasRewardData() ? *bought : promised);
    }
}

TEST_F(PromisedRewards, EachDayOfTheDailyBonusGivesWhatItsTileShows) {
    player::M3User& user = player::M3User::instance();
    for (size_t day = 0; day < 7; ++day) {
        user.dailyBonus()->current = static_cast<int>(day);
        user.counters().loginBonus = false;
        const player::DailyBonusDayData promised = *user.dailyBonus()->today();
        const Amounts before = belongings();
        game.call(make<player::MethodClaimDailyBonusReward>());
        EXPECT_EQ(gainedSince(before), (Amounts{{promised.item, promised.count}})) << "day " << promised.day;
    }
}

}  // namespace
}  // namespace game::test
