// The server pays a reward, and its reply is lost. Later comes an upload that knows nothing of the reward.
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "net/ApiConnector.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItemManager.h"
#include "player/commands/BillingCommands.h"
#include "player/commands/RewardCommands.h"
#include "player/commands/SettingsCommands.h"
#include "player/commands/SocialCommands.h"
#include "player/social/SocialApi.h"
#include "player/user/User.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"

namespace game::player {
namespace {

using test::OnlineGame;

struct Claim {
    const char* command;
    int coins;
    void (*send)();
};

void send(const Ref<net::Method>& method) {
    net::ApiConnector::getInstance().call(method);
}

const Claim CLAIMS[] = {
    {"checkVideoReward", 25, [] { send(make<MethodCheckVideoReward>("tarnAds", "map_state_coins_video", "1777")); }},
    {"mail.take", 50, [] { send(make<MethodMailTake>(2, "Tom", "")); }},
    {"questTask.claimReward", 100, [] { send(make<MethodQuestTaskClaimReward>(3)); }},
    {"verifyPurchase", 300,
     [] { BillingApi::getInstance().buy(BillingItemManager::getInstance().getItemById("c_coins_1")); }},
};

int coins() {
    return User::instance().currency().coins;
}

TEST(LostReplies, costNoRewardAndPayNoneTwice) {
    for (const Claim& claim : CLAIMS) {
        SCOPED_TRACE(claim.command);
        const test::StandInProcess server;
        const test::FreshFolder folder;
        const test::FreshFolder copy;
        int expected = 0;
        const auto expectCoinsEverywhere = [&] {
            EXPECT_EQ(coins(), expected);
            EXPECT_EQ(server.player(OnlineGame::deviceId())["currency"]["coins"].asInt(), expected);
        };
        {
            OnlineGame game(server.url(), {.dataFolder = folder.path()});
            game.settle();
            expected = coins() + claim.coins;
            game.setConnected(false);
            game.call(make<MethodUserSetName>("Offline"));  // which the next start has to upload
        }
        std::filesystem::copy(
            folder.path(), copy.path(),
            std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing);
        {
            OnlineGame game(server.url(), {.dataFolder = folder.path()});
            game.settle();
            game.waitUntil("the store is ready", [] { return SocialApi::getInstance().isBillingReady(); });
            server.script(fmt::format(R"({{"command": "{}", "drop": "reply"}})", claim.command));
            claim.send();
            game.waitUntil("the reply is lost", [] { return !net::ApiConnector::getInstance().online(); });
            game.settle();
            expectCoinsEverywhere();
            game.log.takeErrors();
        }
        // The game was killed before it had noticed anything, or this is another device.
        OnlineGame game(server.url(), {.dataFolder = copy.path()});
        game.settle();
        expectCoinsEverywhere();
        game.log.takeErrors();
    }
}

}  // namespace
}  // namespace game::player
