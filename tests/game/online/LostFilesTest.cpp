// The game starts without some of the player's files, or without access to them. What the player has seen as won must
// be there in the end, on the device and on the server. SPOILED=99 is the long run, of all cases, and SEED=7 repeats
// one.
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <random>

#include "game/AppBase.h"
#include "game/start/DovizudivPreloader.h"
#include "game/start/FailedStart.h"
#include "net/ApiConnector.h"
#include "platform/engine/Files.h"
#include "platform/util/Md5Extension.h"
#include "player/M3Repository.h"
#include "player/commands/SettingsCommands.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalLevelsProcessor.h"
#include "player/user/M3User.h"
#include "tests/game/online/OnlineGame.h"
#include "tests/game/online/StandInProcess.h"
#include "tests/support/OrdinaryRights.h"
#include "tests/support/numberFromEnvironment.h"

namespace game::player {
namespace {

namespace fs = std::filesystem;
using test::essentials;
using test::OnlineGame;

enum class Loss { One, Both, Access, Late };
constexpr const char* LOSSES[] = {"missing with a copy", "missing", "unreadable", "late"};

struct Case {
    const char* name;
    Loss loss;
    bool isConnected;
};

/// Wins three levels, the last one without telling the server.
struct LostFiles : testing::Test {
    LostFiles() {
        OnlineGame game(server.url(), {.dataFolder = folder});
        game.play(1, 3);
        game.play(2, 2);
        game.call(make<MethodUserSetName>("Rosa"));
        game.settle();
        synced = OnlineGame::record();
        game.setConnected(false);
        game.play(3, 1);
        mode = M3Repository::getInstance().localDataUtil().mode;
    }

    /// The file and its copy.
    std::vector<fs::path> copiesOf(std::string_view name) const {
        if (name == "preferences") {
            return {folder / "preferences.json"};
        }
        if (name == "device id") {
            return {folder / "device-id", folder / "preferences.json"};
        }
        if (name == "saves") {
            return {folder / "localData"};
        }
        const fs::path file = folder / "localData/commands" / Md5Extension::encode(mode + std::string(name));
        return {file, file.string() + ".back"};
    }

    static void allow(const std::vector<fs::path>& paths, fs::perms allowed) {
        for (const fs::path& path : paths) {
            fs::permissions(path, allowed);
        }
    }

    /// The content of all files but the logs.
    std::map<fs::path, std::string> contents() const {
        std::map<fs::path, std::string> found;
        for (const auto& entry : fs::recursive_directory_iterator(folder)) {
            if (const fs::path name = entry.path().lexically_relative(folder);
                entry.is_regular_file() && !name.string().starts_with("log")) {
                found[name] = engine::Files(folder).readText(name.string());
            }
        }
        return found;
    }

    static std::map<int, int> starsOf(const Value& record) {
        std::map<int, int> stars;
        for (const Value& level : record["levels"].items()) {
            stars[level["level"].asInt()] = level["star"].asInt();
        }
        return stars;
    }

    void play(const Case& lost) {
        const std::vector<fs::path> copies = copiesOf(lost.name);
        const fs::path elsewhere = place.path() / "elsewhere";
        if (lost.loss == Loss::Late) {
            fs::rename(folder, elsewhere);
        }
        if (lost.loss == Loss::Access) {
            allow(copies, fs::perms::none);
        }
        for (const fs::path& copy : copies) {
            if (lost.loss == Loss::Both || (lost.loss == Loss::One && copy == copies.front())) {
                EXPECT_GT(fs::remove_all(copy), 0U);
            }
        }
        const bool losesLevels = lost.loss == Loss::Both && (copies.front() == copiesOf("saves").front() ||
                                                             copies.front() == copiesOf(LEVELS).front());
        std::map<int, int> expected{{1, 3}, {2, 2}, {3, losesLevels ? 0 : 1}};

        OnlineGame game(server.url(), {.isConnected = lost.isConnected, .dataFolder = folder});
        const int next = M3User::instance().findLastLevel();
        game.play(next, 1);
        if (lost.loss == Loss::Late) {
            fs::rename(folder, place.path() / "underTheMount");
            fs::rename(elsewhere, folder);
            game.play(next + 1, 1);
        } else {
            expected[next] = std::max(expected[next], 1);
        }
        game.setConnected(true);
        game.waitUntil("the game is online", [] { return net::ApiConnector::getInstance().online(); });
        game.player().seconds(10);
        if (lost.loss == Loss::Access) {
            allow(copies, fs::perms::owner_read | fs::perms::owner_write);
        }
        game.restart();
        game.restart();  // which uploads the wins that the server has lacked
        game.settle();

        const Value onDevice = OnlineGame::record();
        const Value onServer = server.player(OnlineGame::deviceId());
        EXPECT_EQ(essentials(onDevice).toText(), essentials(onServer).toText());
        for (const Value* const side : {&onDevice, &onServer}) {
            const Value& record = *side;
            std::map<int, int> stars = starsOf(record);
            for (const auto& [level, least] : expected) {
                EXPECT_GE(stars[level], least) << "level " << level;
            }
            EXPECT_EQ(record["customName"], "Rosa");
            EXPECT_GE(record["currency"]["coins"].asInt(), synced["currency"]["coins"].asInt());
            EXPECT_GE(record["builder"]["farmStars"].asInt(), synced["builder"]["farmStars"].asInt());
        }
        game.log.takeErrors();
    }

    void TestBody() override {}  // so that a test can play several times

    static constexpr const char* USER = LocalUserProcessor::STORE_KEY;
    static constexpr const char* LEVELS = M3LocalLevelsProcessor::STORE_KEY;
    static constexpr const char* FARM = "builder.get#data";

    const test::OrdinaryRights rights;
    const test::StandInProcess server;
    const test::FreshFolder place;
    const fs::path folder = place.path() / "data";
    std::string mode;
    Value synced;
};

TEST_F(LostFiles, withoutAccessToThePlayerTheGameSaysSoAndChangesNothing) {
    const auto before = contents();
    std::vector<fs::path> all;
    for (const auto& [name, content] : before) {
        all.push_back(folder / name);
    }
    for (const std::vector<fs::path>& denied :
         {copiesOf(USER), copiesOf(LEVELS), copiesOf(FARM), all, {folder / "localData/commands"}}) {
        SCOPED_TRACE(denied.front());
        allow(denied, fs::perms::none);
        {
            test::Player player(test::Player::forPictures({.dataFolder = folder}));
            const test::LogLines log;
            std::string why;
            try {
                make<app::DovizudivPreloader>(&make<app::AppBase>, server.url());
            } catch (const std::runtime_error& error) {
                why = error.what();
            }
            EXPECT_THAT(why, testing::EndsWith(folder.string()));
            player.game().add(make<app::FailedStart>(why), engine::Engine::Stage::Host);
            player.frames(2);
            player.savePicture("saves-unreadable");
        }
        allow(denied, fs::perms::owner_all);
        EXPECT_EQ(contents(), before);
    }
}

std::vector<Case> allCases() {
    std::vector<Case> cases;
    for (const bool isConnected : {false, true}) {
        for (const char* const name : {LostFiles::USER, LostFiles::LEVELS, LostFiles::FARM}) {
            cases.push_back({name, Loss::One, isConnected});
            cases.push_back({name, Loss::Both, isConnected});
        }
        cases.push_back({"saves", Loss::Both, isConnected});
        cases.push_back({"saves", Loss::Late, isConnected});
        cases.push_back({"preferences", Loss::Both, isConnected});
        cases.push_back({"preferences", Loss::Access, isConnected});
        cases.push_back({"device id", Loss::Access, isConnected});
        cases.push_back({"device id", Loss::One, isConnected});
        cases.push_back({"device id", Loss::Both, isConnected});
    }
    return cases;
}

TEST(EachLostFile, costsNothingThatWasSeenAsWon) {
    const unsigned seed = test::numberFromEnvironment("SEED", std::random_device()());
    std::mt19937 random(seed);
    std::vector<Case> cases = allCases();
    std::ranges::shuffle(cases, random);
    cases.resize(std::min<size_t>(test::numberFromEnvironment("SPOILED", 2), cases.size()));
    for (const Case& lost : cases) {
        SCOPED_TRACE(fmt::format("seed {}: {} {}, {}", seed, lost.name, LOSSES[static_cast<int>(lost.loss)],
                                 lost.isConnected ? "online" : "offline"));
        LostFiles().play(lost);
    }
}

}  // namespace
}  // namespace game::player
