// The server pays a reward, and its reply is lost. Then the game goes on, or has ended before it could save anything.
#include <fmt/format.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "net/ApiConnector.h"
#include "player/commands/BillingCommands.h"
#include "player/commands/RewardCommands.h"
#include "player/commands/SettingsCommands.h"
#include "player/commands/SocialCommands.h"
#include "player/user/User.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"

namespace game::player {
namespace {

using test::OnlineGame;

struct Claim {
    const char* command;
    int coins;
    std::function<Ref<net::Method>()> make;
};

const Claim CLAIMS[] = {
    {"checkVideoReward", 25, [] { return make<MethodCheckVideoReward>("tarnAds", "map_state_coins_video", "1777"); }},
    {"mail.take", 50, [] { return make<MethodMailTake>(2, "Tom", ""); }},
    {"questTask.claimReward", 100, [] { return make<MethodQuestTaskClaimReward>(3); }},
};

int coins() {
    return User::instance().currency().coins;
}

TEST(LostReplies, costNoRewardAndPayNoneTwice) {
    for (const Claim& claim : CLAIMS) {
        for (const bool isKilled : {false, true}) {
            SCOPED_TRACE(fmt::format("{}, {}", claim.command, isKilled ? "killed" : "played on"));
            const test::StandInProcess server;
            const test::FreshFolder folder;
            const test::FreshFolder beforeClaim;
            const auto coinsOnServer = [&] {
                return server.player(OnlineGame::deviceId())["currency"]["coins"].asInt();
            };
            int before = 0;
            {
                OnlineGame game(server.url(), {.dataFolder = folder.path()});
                game.settle();
                before = coins();
                game.setConnected(false);
                game.call(make<MethodUserSetName>("Offline"));  // which has to be uploaded later
            }
            std::filesystem::copy(
                folder.path(), beforeClaim.path(),
                std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing);
            {
                OnlineGame game(server.url(), {.dataFolder = folder.path()});
                game.settle();
                server.script(fmt::format(R"({{"command": "{}", "drop": "reply"}})", claim.command));
                net::ApiConnector::getInstance().call(claim.make());
                game.waitUntil("the server has paid", [&] { return coinsOnServer() == before + claim.coins; });
                if (!isKilled) {
                    game.player().seconds(1);
                    game.settle();
                    EXPECT_EQ(coins(), before + claim.coins);
                    EXPECT_EQ(coinsOnServer(), before + claim.coins);
                }
                game.log.takeErrors();
            }
            OnlineGame game(server.url(), {.dataFolder = isKilled ? beforeClaim.path() : folder.path()});
            game.settle();
            EXPECT_EQ(coins(), before + claim.coins);
            EXPECT_EQ(coinsOnServer(), before + claim.coins);
            game.log.takeErrors();
        }
    }
}

}  // namespace
}  // namespace game::player
