// Random commands, while the connection comes and goes and the server misbehaves. WALKS=200 is the long run.
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <random>

#include "devtools/packedLevelDifficulty.h"
#include "net/ApiConnector.h"
#include "platform/base/Numbers.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItemManager.h"
#include "player/commands/Methods.h"
#include "player/events/GameEventsManager.h"
#include "player/social/SocialApi.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/player/HeadlessPlayer.h"

namespace game::player {
namespace {

class Walk {
public:
    explicit Walk(unsigned seed) : _random(seed), _game(_server.url(), {.isConnected = below(2) == 0}) {}

    /// Most steps don't wait for their answers, so that commands overlap with requests under way.
    void step() {
        const int lastLevel = M3User::instance().findLastLevel();
        const int level = below(4) == 0 ? 1 + below(lastLevel) : lastLevel;
        switch (below(20)) {
            case 0:
                return _game.setConnected(below(3) > 0);
            case 1:
                return _server.script(_server.FAULTS[below(std::size(_server.FAULTS))]);
            case 2:
                return below(3) == 0 ? restart() : wait(below(50) / 10.0);
            case 3:
                begin(level);
                return send(Methods::makeLevelClose(level, 0, 0));
            case 4:
                return send(make<MethodLevelBooster>(level, below(2) ? "wand" : "paw", 1, below(2) == 0));
            case 5:
                return send(make<MethodBillingBuyItem>(*anyItemForCoins(), Value()));
            case 6:
                return send(make<MethodUserSetName>(fmt::format("Name {}", below(100))));
            case 7:
                return send(Methods::makeUserSetTutorialParams(Value::map({{"steps", Value::list({below(9)})}})));
            case 8:
                return send(Methods::makeClaimMailBoxReward(1));
            case 9:
                if (net::ApiConnector::getInstance().online() && SocialApi::getInstance().isBillingReady()) {
                    BillingApi::getInstance().buy(BillingItemManager::getInstance().getItemById("c_coins_1"));
                }
                return;
            case 10:
            case 11:
                return advanceEvents();
            default:
                return end(level, below(4));
        }
    }

    void expectTheSamePlayer() {
        _server.endFaults();
        _game.settle();
        const Value onDevice = test::essentials(test::OnlineGame::record());
        const Value onServer = test::essentials(_server.player(test::OnlineGame::deviceId()));
        for (const auto& [key, value] : (onServer.size() > onDevice.size() ? onServer : onDevice).entries()) {
            EXPECT_EQ(onDevice[key], onServer[key]) << key;
        }
        EXPECT_EQ(onDevice["currency"]["coins"], User::instance().currency().coins);
        EXPECT_EQ(onDevice["currency"]["stars"], M3User::instance().starsCount());
        for (const auto& [level, stars] : _bestStars) {
            EXPECT_EQ(M3User::instance().getLevelStar(level), stars) << "level " << level;
        }
        std::istringstream errors(_game.log.takeErrors());
        for (std::string line; std::getline(errors, line);) {
            EXPECT_THAT(line, testing::ContainsRegex("scripted|signature mistmatch|BillingApi"));
        }
    }

private:
    int below(size_t count) { return static_cast<int>(_random() % count); }
    void wait(double seconds) {
        _game.player().waitFor([] { return false; }, seconds);
    }
    void send(const Ref<net::Method>& command) {
        net::ApiConnector::getInstance().call(command);
        wait(below(3) / 60.0);
    }
    void restart() {
        _server.script(fmt::format(R"({{"daysAhead": {}}})", _daysAhead += below(3)));
        _game.restart();
    }
    /// Claims the live events that are completed, and adds to the others.
    void advanceEvents() {
        GameEventsManager& events = User::instance().events();
        for (const Ref<UserTask>& event : events.getActiveTasks()) {
            if (event->completed()) {
                event->sendComplete();
            } else if (event->firstCounter() && event->counters().front().addValue(1 + below(200))) {
                events.checkProgress(*event, true);
            }
        }
    }
    void begin(int level) { send(make<MethodLevelBegin>(level, 0, false, false, false, 0)); }
    void end(int level, int stars) {
        begin(level);
        _game.call(
            Methods::makeLevelEnd(level, 1000 * stars, stars, stars > 0, 0, 0, devtools::packedLevelDifficulty(level)));
        _bestStars[level] = std::max(_bestStars[level], stars);
    }
    Ref<BillingItem> anyItemForCoins() {
        constexpr const char* ITEMS[] = {"l_restoreLife_1", "b_paw_1", "b_wand_3"};
        return BillingItemManager::getInstance().getItemById(ITEMS[below(std::size(ITEMS))]);
    }

    std::mt19937 _random;
    test::StandInProcess _server;
    test::OnlineGame _game;
    std::map<int, int> _bestStars;
    int _daysAhead = 0;
};

TEST(RandomWalk, endsWithTheSamePlayerOnTheDeviceAndOnTheServer) {
    const char* walks = std::getenv("WALKS");
    const char* firstSeed = std::getenv("SEED");
    for (int i = 0; i < (walks ? parseInt(walks) : 2) && !HasFailure(); ++i) {
        const auto seed = static_cast<unsigned>((firstSeed ? parseInt(firstSeed) : 1) + i);
        SCOPED_TRACE(fmt::format("SEED={}", seed));
        Walk walk(seed);
        for (int step = 0; step < 120; ++step) {
            walk.step();
        }
        walk.expectTheSamePlayer();
    }
}

}  // namespace
}  // namespace game::player
