// One file of the data folder is damaged, missing or a folder when the game starts. SPOILED=500 is the long run, and
// SEED=7 repeats one.
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <random>

#include "platform/engine/Files.h"
#include "player/user/M3User.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/support/numberFromEnvironment.h"

namespace game::player {
namespace {

using test::essentials;
using test::OnlineGame;

enum class Fault { Missing, Empty, Cut, Bit, Folder };

/// Spoils a file chosen by chance, and returns what was done.
std::string spoilOne(const std::filesystem::path& folder, std::mt19937& random) {
    std::vector<std::string> names;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (entry.is_regular_file()) {
            names.push_back(entry.path().lexically_relative(folder));
        }
    }
    std::ranges::sort(names);
    const std::string& name = names[random() % names.size()];
    const engine::Files files(folder);
    std::string content = files.readText(name);
    const int fault = static_cast<int>(random() % 5);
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
                content[random() % content.size()] ^= static_cast<char>(1 << random() % 7);
            }
            files.write(name, content);
            break;
        case Fault::Folder:
            files.write(name + "/file", "");
            break;
    }
    return fmt::format("fault {} of {}", fault, name);
}

TEST(SpoiledFolder, noSingleFileCostsWhatThePlayerHasWon) {
    const unsigned seed = test::numberFromEnvironment("SEED", std::random_device()());
    std::mt19937 random(seed);
    for (unsigned round = 0; round < test::numberFromEnvironment("SPOILED", 3) && !HasFailure(); ++round) {
        const test::StandInProcess server;
        const test::FreshFolder folder;
        Value before;
        {
            OnlineGame game(server.url(), {.dataFolder = folder.path()});
            game.play(1, 3);
            game.settle();
            game.setConnected(false);
            game.play(2, 2);
            game.play(3, 3);
            before = essentials(OnlineGame::record());
        }
        SCOPED_TRACE(fmt::format("seed {}, round {}: {}", seed, round, spoilOne(folder.path(), random)));
        OnlineGame game(server.url(), {.isConnected = random() % 2 == 0, .dataFolder = folder.path()});
        EXPECT_EQ(essentials(OnlineGame::record()), before);
        game.settle();
        EXPECT_EQ(M3User::instance().findLastLevel(), 4);
        EXPECT_EQ(essentials(OnlineGame::record()), before);
        EXPECT_EQ(essentials(server.player(OnlineGame::deviceId()))["levels"], before["levels"]);
        game.log.takeErrors();
    }
}

}  // namespace
}  // namespace game::player
