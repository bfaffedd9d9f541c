// The game runs in a process of its own, which is killed at a random moment of playing, saving and syncing. Then it is
// started again on what is left. KILLS=1000 is the long run.
#include <fmt/format.h>
#include <gmock/gmock.h>
#include <poll.h>
#include <sys/wait.h>

#include <csignal>
#include <random>
#include <thread>

#include "devtools/packedLevelDifficulty.h"
#include "net/ApiConnector.h"
#include "platform/base/Numbers.h"
#include "platform/base/random.h"
#include "platform/util/Md5Extension.h"
#include "player/M3Repository.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItemManager.h"
#include "player/commands/Methods.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalLevelsProcessor.h"
#include "player/offline/paidRewardIds.h"
#include "player/social/SocialApi.h"
#include "player/store/StandInStore.h"
#include "player/user/M3User.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/support/numberFromEnvironment.h"

namespace game::player {
namespace {

using test::OnlineGame;

constexpr const char* COIN_PACK = "c_coins_1";  // for real money
constexpr const char* WANDS = "b_wand_3";       // for coins
constexpr const char* NAME = "Killed";

/// The amounts that the killed game changes.
struct Tally {
    int coins = 0;
    int wands = 0;
    int payments = 0;
    int stars = 0;          ///< in the record
    int starsOfLevels = 0;  ///< in the file of the levels
    int coinsForStars = 0;

    static Tally of(const Value& record) {
        Tally tally{record["currency"]["coins"].asInt(), record["boosters"]["wand"].asInt(),
                    static_cast<int>(record["purchases"].size()), record["currency"]["stars"].asInt()};
        for (const Value& level : record["levels"].items()) {
            tally.starsOfLevels += level["star"].asInt();
            tally.coinsForStars +=
                level["star"].asInt() * 10 * (1 + devtools::packedLevelDifficulty(level["level"].asInt()));
        }
        return tally;
    }
};

/// The coins that the makers have given, once, to a player who has come to level 20.
int presentOf(const Value& record) {
    const std::vector<Value>& paid = record[PAID_REWARD_IDS_KEY].items();
    return 200 * static_cast<int>(std::ranges::count(paid, Value("thanks")));
}

/// What a game tells the test before it is killed.
struct Report {
    Tally saved;              ///< as of a flush that has reached the disk
    char paymentId[40] = {};  ///< of a payment that the store has taken
};

/// The record as it is in memory, saved or not.
Value playedRecord() {
    Value record = LocalUserProcessor::instance().getUser().clone();
    record.set("levels", M3LocalLevelsProcessor::instance().getLevels());
    return record;
}

/// Plays until it is killed.
[[noreturn]] void playForEver(const std::string& server, const std::string& folder, unsigned seed, int reports) {
    seedRandom(seed);  // else the request ids would be those that the parent process draws next
    std::mt19937 random(seed);
    OnlineGame game(server, {.isConnected = random() % 3 > 0, .dataFolder = folder});
    const auto tell = [reports](const Report& report) { static_cast<void>(write(reports, &report, sizeof(report))); };
    while (true) {
        tell({Tally::of(OnlineGame::record())});
        // A win that the player sees doesn't wait for the next flush.
        game.play(M3User::instance().findLastLevel(), 3);
        M3Repository::getInstance().localDataUtil().finishWriting();
        tell({Tally::of(playedRecord())});
        game.setConnected(random() % 4 > 0);
        game.play(M3User::instance().findLastLevel(), 1 + static_cast<int>(random() % 3));
        game.call(make<MethodBillingBuyItem>(*BillingItemManager::getInstance().getItemById(WANDS), Value()));
        if (net::ApiConnector::getInstance().online() && SocialApi::getInstance().isBillingReady()) {
            BillingApi::getInstance().buy(BillingItemManager::getInstance().getItemById(COIN_PACK));
            game.waitUntil("the purchase has ended", [&] {
                const Value pending = StandInStore::pendingPurchases();
                for (const auto& [product, receipt] : pending.entries()) {
                    Report report;
                    Md5Extension::encode(receipt.asString()).copy(report.paymentId, sizeof(report.paymentId));
                    tell(report);
                }
                return !BillingApi::getInstance().hasActiveTransactions();
            });
        }
        game.player().waitFor([] { return false; }, static_cast<double>(random() % 5));
    }
}

class KilledPlayer {
public:
    KilledPlayer() {
        OnlineGame game(_server.url(), {.dataFolder = _folder.path()});
        game.call(make<MethodUserSetName>(NAME));
        game.settle();
        _start = Tally::of(OnlineGame::record());
    }

    void playAndKill(std::mt19937& random) {
        int reports[2];
        ASSERT_EQ(pipe(reports), 0);
        const unsigned seed = static_cast<unsigned>(random());
        const pid_t child = fork();
        if (child == 0) {
            try {
                playForEver(_server.url(), _folder.path(), seed, reports[1]);
            } catch (const std::exception& error) {
                std::fprintf(stderr, "%s\n", error.what());
            }
            _exit(1);
        }
        close(reports[1]);
        // One kill in four falls into the start, the others into the play after it.
        pollfd started{reports[0], POLLIN, 0};
        poll(&started, 1, random() % 4 == 0 ? 0 : 20'000);
        std::this_thread::sleep_for(std::chrono::microseconds(random() % 250'000));
        kill(child, SIGKILL);
        int status = 0;
        waitpid(child, &status, 0);
        EXPECT_TRUE(WIFSIGNALED(status) && WTERMSIG(status) == SIGKILL) << "The game has ended by itself.";
        for (Report report; read(reports[0], &report, sizeof(report)) == sizeof(report);) {
            if (*report.paymentId) {
                _paid.insert(report.paymentId);
            } else {
                _saved = report.saved;
            }
        }
        close(reports[0]);
    }

    /// Online, the start also finishes the payments that were left open.
    void startAndCheck(bool isConnected) {
        OnlineGame game(_server.url(), {.isConnected = isConnected, .dataFolder = _folder.path()});
        if (isConnected) {
            game.waitUntil("no payment is open", [] {
                return SocialApi::getInstance().isBillingReady() && StandInStore::pendingPurchases().size() == 0;
            });
            game.settle();
        }
        const Value record = OnlineGame::record();
        const Tally now = Tally::of(record);
        EXPECT_EQ(record["customName"], NAME) << "This is a new player.";
        EXPECT_EQ(now.stars, now.starsOfLevels) << "The two files are of different flushes.";
        EXPECT_GE(now.stars, _saved.stars);
        EXPECT_GE(now.wands, _saved.wands);
        EXPECT_GE(now.payments, _saved.payments);

        const BillingItem& pack = *BillingItemManager::getInstance().getItemById(COIN_PACK);
        const BillingItem& wands = *BillingItemManager::getInstance().getItemById(WANDS);
        const int spent = (now.wands - _start.wands) / wands.rewards().front().count * toInt(wands.price());
        const int bought = now.payments * pack.rewards().front().countPlusExtras();
        EXPECT_EQ(now.coins, _start.coins + now.coinsForStars + bought + presentOf(record) - spent)
            << "A purchase is credited twice, or half.";
        if (isConnected) {
            for (const std::string& paymentId : _paid) {
                EXPECT_THAT(record["purchases"].items(), testing::Contains(testing::Eq(Value(paymentId))))
                    << "A payment is lost.";
            }
            EXPECT_EQ(test::essentials(record), test::essentials(_server.player(OnlineGame::deviceId())));
        }
    }

private:
    test::StandInProcess _server;
    test::FreshFolder _folder;
    Tally _start;
    Tally _saved;
    std::set<std::string> _paid;
};

TEST(Kills, eachNextStartFindsThePlayerOfAFlushWithEveryPurchaseOnce) {
    constexpr int KILLS_OF_A_PLAYER = 8;  // the record lists only the last 100 payments
    const char* wanted = std::getenv("KILLS");
    const unsigned seed = test::numberFromEnvironment("SEED", std::random_device()());
    std::mt19937 random(seed);
    std::optional<KilledPlayer> player;
    for (int i = 0; i < (wanted ? parseInt(wanted) : 3) && !HasFailure(); ++i) {
        SCOPED_TRACE(fmt::format("seed {}, kill {}", seed, i + 1));
        if (i % KILLS_OF_A_PLAYER == 0) {
            player.emplace();
        }
        player->playAndKill(random);
        player->startAndCheck(/*isConnected=*/random() % 2 == 0);
    }
    player->startAndCheck(true);
}

}  // namespace
}  // namespace game::player
