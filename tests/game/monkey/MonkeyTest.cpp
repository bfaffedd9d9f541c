// Plays the whole game at random, from saved players at several stages. MONKEY=60 plays so many minutes of the game's
// time from each, with a new seed or with SEED=n.
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "platform/base/random.h"
#include "platform/engine/Files.h"
#include "player/commands/Methods.h"
#include "tests/game/farm/FarmGame.h"
#include "tests/game/map/MapGame.h"
#include "tests/game/monkey/Monkey.h"
#include "tests/support/numberFromEnvironment.h"

namespace game::test {
namespace {

using Settings = engine::Engine::Settings;

struct SavedPlayer {
    const char* name;
    void (*prepare)(const Settings& settings, const std::string& server) = nullptr;  ///< none for a new player
    bool isOnline = false;
};

void winSomeLevels(const Settings& settings, const std::string& server) {
    MapGame game(server, settings);
    game.winLevels(1, 12, 2);
    game.quit();
}

/// The player has boosters, has lost some lives, and has the live events of the weekday.
void reachTheThirdLocation(const Settings& settings, const std::string& server) {
    MapGame game(server, settings);
    game.winLevels(1, 33, 2);
    for (int i = 0; i < 3; ++i) {
        game.play(34, 0);
    }
    game.quit();
}

void buildHalfAFarm(const Settings& settings, const std::string& server) {
    reachTheThirdLocation(settings, server);
    FarmGame game(FarmGame::Outside, server, settings);
    for (const char* item : {"farmStars", "farmMoney", "coins"}) {
        game.give(item, 300);
    }
    game.reachLevel(6);
    int number = 0;
    for (const farm::BuildingDO* info : game.config().buildingInfo.all()) {
        if (!info->parentDO && !info->parentId().empty() && ++number % 2 == 0) {
            game.build(info->tag, info->level);
        }
    }
    game.quit();
}

class Monkeys : public testing::TestWithParam<SavedPlayer> {};

TEST_P(Monkeys, MonkeyFindsNoErrorAndNoDeadEnd) {
    constexpr int64_t FIRST_DAY = 1'780'000'000'000;
    constexpr int64_t DAY = 86'400'000;
    const unsigned minutes = numberFromEnvironment("MONKEY", 0);
    const unsigned seed = numberFromEnvironment("SEED", minutes == 0 ? 1 : std::random_device()() % 1'000'000);
    fmt::print("SEED={}\n", seed);

    seedRandom(seed);
    const FreshFolder folder;
    const SavedPlayer& saved = GetParam();
    const std::optional<StandInProcess> server =
        saved.isOnline ? std::optional<StandInProcess>(std::in_place) : std::nullopt;
    if (server) {
        server->script(fmt::format(R"({{"seed": {}}})", seed));
    }
    const Settings settings{.dataFolder = folder.path(),
                            .utcMilliseconds = FIRST_DAY + seed % 28 * DAY};  // live events depend on the day
    engine::Files(folder.path()).write("device-id", std::string(32, 'a'));
    if (saved.prepare) {
        saved.prepare(settings, server ? server->url() : "");
    }
    RunningGame game(&make<app::AppBase>, settings, server ? server->url() : "");
    if (!saved.prepare || seed % 2 == 0) {  // a saved player would get many at once
        game.enableLessons();
    }
    Monkey monkey(game, seed, server ? &*server : nullptr);
    monkey.play(minutes == 0 ? 30 : minutes * 60);
}

INSTANTIATE_TEST_SUITE_P(, Monkeys,
                         testing::Values(SavedPlayer{"NewPlayer"}, SavedPlayer{"FirstLocation", &winSomeLevels},
                                         SavedPlayer{"ThirdLocation", &reachTheThirdLocation},
                                         SavedPlayer{"Farm", &buildHalfAFarm},
                                         SavedPlayer{"Online", &buildHalfAFarm, /*isOnline=*/true}),
                         [](const auto& test) { return test.param.name; });

}  // namespace
}  // namespace game::test
