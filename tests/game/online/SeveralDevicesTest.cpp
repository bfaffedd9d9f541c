// One player on two devices, who wins and buys on both, with and without a connection. In the end each coin and wand
// must be there exactly once: on both devices and on the server. WALKS=200 is the long run, and SEED=7 repeats a walk.
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <csignal>
#include <random>

#include "devtools/packedLevelDifficulty.h"
#include "farm/model/commands/FarmUserCommands.h"
#include "farm/model/commands/WholeFarmCommands.h"
#include "net/ApiConnector.h"
#include "player/M3Repository.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItemManager.h"
#include "player/commands/BillingCommands.h"
#include "player/commands/RewardCommands.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/social/SocialApi.h"
#include "player/store/StandInStore.h"
#include "player/user/M3User.h"
#include "services/device/InternetExtension.h"
#include "services/storage/Cookie.h"
#include "tests/game/online/GameProcess.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/support/numberFromEnvironment.h"

namespace game::player {
namespace {

namespace fs = std::filesystem;
using test::GameProcess;
using test::OnlineGame;
using Running = GameProcess::Running;

struct Goods {
    int coins = 0;
    int wands = 0;

    static Goods of(const Value& record) {
        return {record["currency"]["coins"].asInt(), record["boosters"]["wand"].asInt()};
    }
    Goods& operator+=(const Goods& more) {
        coins += more.coins;
        wands += more.wands;
        return *this;
    }
    bool operator==(const Goods&) const = default;
    friend void PrintTo(const Goods& goods, std::ostream* out) {
        *out << goods.coins << " coins, " << goods.wands << " wands";
    }
};

// What the walk does on a device. These run in the device's process, and return what was gained.

/// Also waits for the login to the social network, which begins by itself after a start.
Value settle(Running& running, const Value& /*none*/ = {}) {
    running.game.settle();
    running.game.waitUntil("the login has ended", [] {
        const shell::SocNetStatus status = M3Repository::getInstance().socNetStatus;
        return status == shell::SocNetStatus::SyncComplete || status == shell::SocNetStatus::Disconnected ||
               status == shell::SocNetStatus::Failed;
    });
    running.game.settle();
    return {};
}

Value begin(Running& running, const Value& network) {
    running.game.call(make<farm::MethodUserAddResources>("coins", 10'000));  // more than a walk can spend
    running.game.play(1, 3);
    running.login.logIn(running.game, network.asString());
    M3Repository::getInstance().dialogManager = nullptr;  // nobody would answer the connect dialog
    return settle(running);
}

Value connectAndRestart(Running& running, const Value& /*none*/ = {}) {
    running.game.setConnected(true);
    running.game.log.takeErrors();
    running.game.restart();
    return settle(running);
}

Value disconnect(Running& running, const Value& /*none*/) {
    running.game.setConnected(false);
    return {};
}

Value wait(Running& running, const Value& seconds) {
    running.game.player().seconds(seconds.asDouble());
    return {};
}

Value getRecord(Running& /*running*/, const Value& /*none*/) {
    return OnlineGame::record();
}

Value getDeviceId(Running& /*running*/, const Value& /*none*/) {
    return OnlineGame::deviceId();
}

Value buyWands(Running& running, const Value& /*none*/) {
    const BillingItem& wands = *BillingItemManager::getInstance().getItemById("b_wand_3");
    running.game.call(make<MethodBillingBuyItem>(wands, Value()));
    return Value::map({{"coins", toInt(-wands.price())}, {"wands", wands.rewards().front().count}});
}

/// For real money. The coins come with the server's reply. A lost reply may end the purchase before it is paid.
Value buyCoins(Running& running, const Value& /*none*/) {
    if (!net::ApiConnector::getInstance().online() || !SocialApi::getInstance().isBillingReady()) {
        return {};
    }
    const Ref<BillingItem> coins = BillingItemManager::getInstance().getItemById("c_coins_1");
    BillingApi::getInstance().buy(coins);
    bool isPaid = false;
    running.game.waitUntil("the purchase has ended", [&] {
        isPaid = isPaid || StandInStore::pendingPurchases().size() > 0;
        return !BillingApi::getInstance().hasActiveTransactions();
    });
    settle(running);
    running.game.waitUntil("the payment is credited", [] { return StandInStore::pendingPurchases().size() == 0; });
    return Value::map({{"coins", isPaid ? coins->rewards().front().countPlusExtras() : 0}});
}

/// The coins come with the server's reply.
Value watchVideo(Running& running, const Value& id) {
    if (!net::ApiConnector::getInstance().online()) {
        return {};
    }
    running.game.call(make<MethodCheckVideoReward>("tarnAds", "map_state_coins_video", id.toText()));
    settle(running);
    return Value::map({{"coins", 25}});
}

/// A device that has connected during its run learns only with its next start which levels another one has won, and
/// would get nothing for them. Null instead of such a win.
Value win(Running& running, const Value& levelsOnServer) {
    const auto isWon = [](const Value& level) {
        return level["level"] == M3User::instance().findLastLevel() && level["completed"] == 1;
    };
    if (services::InternetExtension::isConnectionAvaliable() && std::ranges::any_of(levelsOnServer.items(), isWon)) {
        return {};
    }
    const int level = M3User::instance().findLastLevel();
    running.game.play(level, 3);
    return Value::map({{"coins", 30 * (1 + devtools::packedLevelDifficulty(level))}});
}

/// The player keeps the device's farm, which comes first where another device has changed it too. Then the player is
/// asked whether to go on with the other account, and says yes. False where there is none.
Value changeAccount(Running& running, const Value& network) {
    running.game.setConnected(true);
    running.game.waitUntil("the game is online", [] { return net::ApiConnector::getInstance().online(); });
    running.game.call(make<farm::MethodBuilderSync>(true, true));
    const bool hasChanged = running.login.changeAccount(running.game, network.asString());
    M3Repository::getInstance().dialogManager = nullptr;
    return hasChanged;
}

/// The process is killed just after the player was saved, maybe with a request under way.
Value kill(Running& /*running*/, const Value& /*none*/) {
    LocalGameManager::getInstance().flushAndWait();
    services::Cookie::flushNow();
    raise(SIGKILL);
    return {};
}

class DevicesWalk {
public:
    /// Each device plays for itself first. Then the second one leaves its account for that of the first.
    explicit DevicesWalk(unsigned seed) : _random(seed) {
        if (below(3) == 0) {
            _otherServer.emplace();
        }
        for (size_t i = 0; i < std::size(_devices); ++i) {
            Device& device = _devices[i];
            open(device, true, _server);
            device.game->run(&begin, NETWORKS[i]);
            device.owned = _owners[NETWORKS[i]] = std::make_shared<Goods>(Goods::of(device.game->run(&getRecord)));
        }
        moveTo(_devices[1], NETWORKS[0]);
    }

    /// The player takes one of the devices, and may leave the game open afterwards.
    void visit() {
        Device& device = _devices[below(2)];
        if (device.game) {
            steps += fmt::format("\n{} device again:", device.name);
        } else {
            const bool isConnected = below(2) == 0;
            const bool isElsewhere = _otherServer && below(2) == 0 && !device.lost;  // it may not know the player yet
            open(device, isConnected, isElsewhere ? *_otherServer : _server, below(2) == 0);
        }
        for (int left = below(6); left > 0; --left) {
            step(device);
        }
        switch (below(3)) {
            case 0:
                return close(device);
            case 1:
                steps += " killed";
                device.held = Goods::of(device.game->run(&getRecord));
                device.game->run(&kill);
                return device.game.reset();
            default:
                steps += " left open";
        }
    }

    /// What happens to a player beside the game.
    void disturb() {
        switch (below(8)) {
            case 0:
                closeBoth();
                steps += "\nthe server moves";
                return _server.restart();
            case 1:
                return losePlayers();
            case 2:
                return loseSaves(_devices[below(2)]);
            case 3:
                return losePreferences(_devices[below(2)]);
        }
    }

    /// Each device tells the server what it has, and then hears of the other one.
    void expectEverythingOnce() {
        _server.endFaults();
        closeBoth();
        for (const bool isTold : {false, true}) {
            for (size_t i = 0; i < (_otherServer ? 4 : 2); ++i) {
                Device& device = _devices[i % 2];
                open(device, true, i > 1 ? *_otherServer : _server);
                settle(device);
                if (isTold) {
                    const Value record = device.game->run(&getRecord);
                    const Value onServer = recordOnServer(device);
                    EXPECT_EQ(Goods::of(record), *device.owned) << "on the device" << steps;
                    EXPECT_EQ(Goods::of(onServer), *device.owned) << "on the server" << steps;
                    EXPECT_EQ(test::essentials(record).toText(), test::essentials(onServer).toText());
                }
                close(device);
            }
        }
    }

    std::string steps;  ///< a line for each visit

private:
    static constexpr const char* NETWORKS[] = {"FB", "OK"};

    struct Device {
        const char* name;
        const test::FreshFolder folder = {};
        const test::StandInProcess* server = nullptr;
        std::optional<GameProcess> game = {};
        Ref<Goods> owned = {};  ///< all that was won and bought in its account, which the other device may share
        Goods held = {};        ///< what the device had when it was last closed
        Ref<Goods> lost = {};   ///< the same, while the device plays with a makeshift player and not with its own
    };

    int below(size_t count) { return static_cast<int>(_random() % count); }

    void open(Device& device, bool isConnected, const test::StandInProcess& server, bool isLate = false) {
        steps += fmt::format("\n{} device, {}{}{}:", device.name, isConnected ? "online" : "offline",
                             isConnected && isLate ? " during the start" : "",
                             &server == &_server ? "" : " with the other server");
        device.server = &server;
        device.game.emplace(server.url(), OnlineGame::Options{.isConnected = isConnected && !isLate,
                                                              .connectsDuringStart = isConnected && isLate,
                                                              .dataFolder = device.folder.path()});
        if (device.lost && isConnected) {
            settle(device);
        }
    }
    void close(Device& device) {
        device.held = Goods::of(device.game->run(&getRecord));
        device.game.reset();
    }
    void closeBoth() {
        for (Device& device : _devices) {
            if (device.game) {
                close(device);
            }
        }
    }
    void settle(Device& device) {
        if (device.lost) {  // a makeshift player stays until the next start
            _server.endFaults();
            device.game->run(&connectAndRestart);
            device.owned = std::exchange(device.lost, nullptr);
        } else {
            device.game->run(&player::settle);
        }
    }
    Value recordOnServer(Device& device) { return device.server->player(device.game->run(&getDeviceId).asString()); }

    void step(Device& device) {
        switch (below(11)) {
            case 0:
            case 1:
                return count(device, device.game->run(&buyWands));
            case 2:
            case 3:
            case 4:
                return winALevel(device);
            case 5:
                steps += " connected";
                return settle(device);
            case 6:
                steps += " disconnected";
                device.game->run(&disconnect);
                return;
            case 7:
                steps += " wait";
                device.game->run(&wait, below(10));
                return;
            case 8:
                return spoilARequest(_server.FAULTS[below(std::size(_server.FAULTS))]);
            case 9:
                _server.endFaults();
                if (below(2) == 0) {
                    spoilARequest(R"({"drop": "reply"})");
                }
                return count(device,
                             below(2) == 0 ? device.game->run(&buyCoins) : device.game->run(&watchVideo, ++_videos));
            default:
                return _otherServer ? settle(device) : moveTo(device, NETWORKS[below(2)]);
        }
    }
    void winALevel(Device& device) {
        Value gained = device.game->run(&win, recordOnServer(device)["levels"]);
        if (gained.isNull()) {
            steps += " restarted";
            _server.endFaults();
            device.game->run(&connectAndRestart);
            gained = device.game->run(&win);
        }
        count(device, gained);
    }
    void count(Device& device, const Value& gained) {
        const Goods goods{gained["coins"].asInt(), gained["wands"].asInt()};
        steps += fmt::format(" {:+}/{:+}", goods.coins, goods.wands);
        *device.owned += goods;
    }
    void spoilARequest(const char* fault) {
        steps += fmt::format(" {}", fault);
        _server.script(fault);
    }
    void moveTo(Device& device, const std::string& network) {
        steps += " to " + network;
        if (device.lost) {
            settle(device);
        }
        _server.endFaults();
        if (device.game->run(&changeAccount, network).asBool()) {
            device.owned = _owners[network];
        } else {
            _owners[network] = device.owned;
        }
    }

    /// Afterwards each device goes on with what it has, in an account of its own.
    void losePlayers() {
        if (_otherServer) {
            return;
        }
        closeBoth();
        for (Device& device : _devices) {
            if (device.lost) {
                open(device, true, _server);
                close(device);
            }
        }
        steps += "\nthe server loses its players";
        _server.losePlayers();
        _owners.clear();
        for (Device& device : _devices) {
            device.owned = std::make_shared<Goods>(device.held);
        }
    }

    /// What the device wins and buys from now on until it hears of the server is lost, but for the levels.
    void loseSaves(Device& device) {
        if (device.game) {
            close(device);
        }
        _server.endFaults();
        open(device, true, _server);  // which may know less than the other one
        settle(device);
        close(device);
        steps += fmt::format("\nthe {} device loses its saves", device.name);
        fs::remove_all(device.folder.path() / "localData");
        device.lost = std::exchange(device.owned, std::make_shared<Goods>());
    }

    void losePreferences(Device& device) {
        if (device.game) {
            close(device);
        }
        steps += fmt::format("\nthe {} device loses its preferences", device.name);
        fs::remove(device.folder.path() / "preferences.json");
    }

    std::mt19937 _random;
    int _videos = 0;
    test::StandInProcess _server;
    std::optional<test::StandInProcess> _otherServer;  // only in walks where the devices stay in their first accounts
    Device _devices[2]{{.name = "first"}, {.name = "second"}};
    std::map<std::string, Ref<Goods>> _owners;  // of the accounts that social networks lead to, by network
};

TEST(SeveralDevices, loseAndDoubleNothingOnARandomWalk) {
    const unsigned seed = test::numberFromEnvironment("SEED", 1);
    const unsigned walks = test::numberFromEnvironment("WALKS", 1);
    for (unsigned i = 0; i < walks && !HasFailure(); ++i) {
        SCOPED_TRACE(fmt::format("SEED={}", seed + i));
        DevicesWalk walk(seed + i);
        try {
            for (int visits = 0; visits < 6; ++visits) {
                walk.visit();
                walk.disturb();
            }
            walk.expectEverythingOnce();
        } catch (const std::exception& error) {
            ADD_FAILURE() << error.what() << walk.steps;
        }
    }
}

}  // namespace
}  // namespace game::player
