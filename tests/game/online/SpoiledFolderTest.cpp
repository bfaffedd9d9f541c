// One file of the data folder is damaged, missing, a folder or without access when the game starts. SPOILED=500 is the
// long run, and SEED=7 repeats one.
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <random>

#include "farm/model/commands/FarmUserCommands.h"
#include "farm/model/commands/WholeFarmCommands.h"
#include "farm/model/offline/LocalFarmProcessor.h"
#include "net/ApiConnector.h"
#include "platform/engine/Files.h"
#include "platform/util/Md5Extension.h"
#include "player/M3Repository.h"
#include "player/commands/SettingsCommands.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/player/HeadlessPlayer.h"
#include "tests/support/OrdinaryRights.h"
#include "tests/support/numberFromEnvironment.h"

namespace game::player {
namespace {

using test::essentials;
using test::OnlineGame;

// The trace shows these as numbers, so "fault 3" is Bit. spoilOne draws from 0 to 5 with a literal
// 6, which has to grow with this list.
enum class Fault { Missing, Empty, Cut, Bit, Folder, NoRights };

/// Spoils a file chosen by chance, and returns what was done.
std::string spoilOne(const std::filesystem::path& folder, std::mt19937& random) {
    std::vector<std::string> names;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (entry.is_regular_file()) {
            names.push_back(entry.path().lexically_relative(folder));
        }
    }
    // The directory iterator promises no order, so without sorting the same seed could pick
    // another file.
    std::ranges::sort(names);
    const std::string& name = names[random() % names.size()];
    const engine::Files files(folder);
    std::string content = files.readText(name);
    const int fault = static_cast<int>(random() % 6);
    // The file goes first in every case: Missing needs no more, and Folder can put a directory
    // under this name only when the file is gone.
    files.remove(name);
    switch (static_cast<Fault>(fault)) {
        case Fault::Missing:
            break;
        case Fault::Empty:
            files.write(name, "");
            break;
        case Fault::Cut:
            files.write(name, content.substr(0, content.size() / 2));
            break;
        case Fault::Bit:
            if (!content.empty()) {
                char& letter = content[random() % content.size()];
                // The remainder is taken first, then the shift, then the xor, so one of the bits 0
                // to 6 flips. With a draw of 1, 'a' (0x61) becomes 'c' (0x63).
                letter = static_cast<char>(letter ^ 1 << random() % 7);
            }
            files.write(name, content);
            break;
        case Fault::Folder:
            files.write(name + "/file", "");
            break;
        case Fault::NoRights:
            files.write(name, content);
            // Empty permissions take reading and writing from the owner, too, but a process with
            // root's rights could still open the file.
            std::filesystem::permissions(folder / name, {});
            break;
    }
    return fmt::format("fault {} of {}", fault, name);
}

// Each round fills a folder, spoils one file of it while no game runs, and starts a new game on
// it. The record must equal the one from before the damage, and then keep a further win over a
// restart and the upload.
TEST(SpoiledFolder, noSingleFileCostsWhatThePlayerHasWonOrWinsNext) {
    // The seed drives the draws of all rounds in one sequence, so a failure in round 5 comes again
    // only if the rounds before it run, too.
    const unsigned seed = test::numberFromEnvironment("SEED", std::random_device()());
    std::mt19937 random(seed);
    const test::OrdinaryRights rights;
    for (unsigned round = 0; round < test::numberFromEnvironment("SPOILED", 2) && !HasFailure(); ++round) {
        const test::StandInProcess server;
        const test::FreshFolder folder;
        const bool isSettled = random() % 2 == 0;
        const bool isConnected = random() % 2 == 0;
        Value before;
        {
            // The block ends this game before the folder is spoiled, so it can't write the file
            // anew from memory.
            OnlineGame game(server.url(), {.dataFolder = folder.path()});
            game.play(1, 3);
            game.settle();
            game.setConnected(false);
            game.play(2, 2);
            game.play(3, 3);
            // Levels 2 and 3 were won without a connection. Unless the game settles here, the
            // server has yet to hear of them when the file is spoiled.
            if (isSettled) {
                game.settle();
            }
            before = essentials(OnlineGame::record());
        }
        // spoilOne runs as an argument of the trace, so this line does the damage and has to stay
        // between the two games.
        SCOPED_TRACE(fmt::format("seed {}, round {}: {}, {}, {}", seed, round, spoilOne(folder.path(), random),
                                 isSettled ? "settled" : "with unsent wins", isConnected ? "online" : "offline"));
        OnlineGame game(server.url(), {.isConnected = isConnected, .dataFolder = folder.path()});
        EXPECT_EQ(essentials(OnlineGame::record()), before);
        game.play(4, 1);
        const Value after = essentials(OnlineGame::record());
        game.setConnected(false);
        game.restart();
        // The last level is the one after the highest won: levels 1 to 4 give 5.
        EXPECT_EQ(M3User::instance().findLastLevel(), 5);
        EXPECT_EQ(essentials(OnlineGame::record()), after);
        game.settle();
        EXPECT_EQ(essentials(OnlineGame::record()), after);
        EXPECT_EQ(essentials(server.player(OnlineGame::deviceId()))["levels"], after["levels"]);
        game.log.takeErrors();
    }
}

// Leaves a folder in which levels 1 to 3 are won with 3, 2 and 1 stars. The constructor's game has
// ended by then, so each test can remove files and start a game of its own.
struct LostPlayer : testing::Test {
    /// Wins three levels, the last two without telling the server.
    LostPlayer() {
        OnlineGame game(server.url(), {.dataFolder = folder.path()});
        game.play(1, 3);
        game.call(make<MethodUserSetName>("Rosa"));
        game.settle();
        game.setConnected(false);
        game.play(2, 2);
        game.play(3, 1);
        mode = M3Repository::getInstance().localDataUtil().mode;
    }
    // A store's file is named by the MD5 of mode and key, and its copy has ".back" after that.
    // Both are removed, so that neither can stand in for the other, and a file that isn't there
    // fails the test.
    void lose(const char* storeKey) {
        for (const char* const copy : {"", ".back"}) {
            EXPECT_TRUE(std::filesystem::remove(folder.path() / "localData/commands" /
                                                (Md5Extension::encode(mode + storeKey) + copy)));
        }
    }
    // The stars add up over the levels: 3 + 2 + 1 gives 6, and a fourth level with 3 makes 9.
    void expectAllWins(int stars) {
        EXPECT_EQ(User::instance().customName(), "Rosa");
        EXPECT_EQ(User::instance().currency().stars, stars);
        EXPECT_EQ(server.player(OnlineGame::deviceId())["currency"]["stars"], stars);
        EXPECT_EQ(essentials(server.player(OnlineGame::deviceId())).toText(),
                  essentials(OnlineGame::record()).toText());
    }

    const test::OrdinaryRights rights;
    const test::StandInProcess server;
    const test::FreshFolder folder;
    std::string mode;
};

TEST_F(LostPlayer, comesBackFromTheServerAndKeepsTheWinsOfTheDevice) {
    lose(LocalUserProcessor::STORE_KEY);
    OnlineGame game(server.url(), {.dataFolder = folder.path()});
    EXPECT_EQ(M3User::instance().findLastLevel(), 4);
    game.settle();
    expectAllWins(6);
}

TEST_F(LostPlayer, isNotReplacedOnTheServerByTheNewOneOfAnOfflineStart) {
    lose(LocalUserProcessor::STORE_KEY);
    OnlineGame game(server.url(), {.isConnected = false, .dataFolder = folder.path()});
    // The empty name shows that this start has made a new player, who must not overwrite Rosa on
    // the server.
    EXPECT_EQ(User::instance().customName(), "");
    game.play(4, 3);
    game.setConnected(true);
    game.waitUntil("the game is online", [] { return net::ApiConnector::getInstance().online(); });
    game.player().seconds(5);
    EXPECT_EQ(server.player(OnlineGame::deviceId())["customName"].asString(), "Rosa");

    game.restart();
    EXPECT_EQ(M3User::instance().findLastLevel(), 5);
    game.restart();  // which uploads the kept wins
    game.settle();
    expectAllWins(9);
}

// The makeshift farm earns 1000 offline and 1000 online, and neither may change the amount on the
// server, which the game shows again after the next restart. The second pass repeats this without
// the whole localData folder.
TEST_F(LostPlayer, playsInAMakeshiftFarmUntilTheServersIsThere) {
    const auto farmMoney = [](const Value& player) { return player["builder"]["farmMoney"].asInt(); };
    for (const bool isAllLost : {false, true}) {
        SCOPED_TRACE(isAllLost);
        lose(farm::LocalFarmProcessor::STORE_KEY);
        if (isAllLost) {
            std::filesystem::remove_all(folder.path() / "localData");
        }
        OnlineGame game(server.url(), {.isConnected = false, .dataFolder = folder.path()});
        const int money = farmMoney(server.player(OnlineGame::deviceId()));
        const auto earn = [&] { game.call(make<farm::MethodUserAddResources>("farmMoney", 1000)); };
        earn();
        game.restart();
        EXPECT_GE(farmMoney(game.call(make<farm::MethodBuilderGet>())["response"]), 1000);
        game.setConnected(true);
        game.waitUntil("the game is online", [] { return net::ApiConnector::getInstance().online(); });
        earn();
        game.player().seconds(5);
        EXPECT_EQ(farmMoney(server.player(OnlineGame::deviceId())), money);

        game.restart();
        EXPECT_EQ(User::instance().customName(), "Rosa");
        EXPECT_EQ(farmMoney(game.call(make<farm::MethodBuilderGet>())["response"]), money);
        EXPECT_EQ(farmMoney(OnlineGame::record()), money);
        game.settle();
    }
}

}  // namespace
}  // namespace game::player
