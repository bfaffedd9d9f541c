// One file of the installation is damaged or missing. SPOILED=500 is the long run, and SEED=7 repeats one.
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <optional>
#include <random>

#include "assets/ResourcesConfig.h"
#include "flow/StateManager.h"
#include "game/AppBase.h"
#include "net/ApiConnector.h"
#include "platform/engine/Files.h"
#include "platform/engine/ZipReader.h"
#include "platform/engine/ZipWriter.h"
#include "player/commands/LevelCommands.h"
#include "player/offline/M3LocalLevelsProcessor.h"
#include "services/text/ErrorT.h"
#include "tests/game/EmptyGame.h"
#include "tests/game/LevelPlayer.h"
#include "tests/support/numberFromEnvironment.h"

namespace game::app {
namespace {

namespace fs = std::filesystem;

fs::path installed() {
    return fs::read_symlink("/proc/self/exe").parent_path() / "libraries";
}

/// The same files, as links, but one of them missing, or with a changed byte at this place from 0 to 1.
void installWithout(const std::string& name, std::optional<double> damagedAt, const fs::path& folder) {
    for (const auto& entry : fs::recursive_directory_iterator(installed())) {
        const fs::path place = folder / entry.path().lexically_relative(installed());
        entry.is_directory() ? fs::create_directories(place), void() : fs::create_symlink(entry.path(), place);
    }
    fs::remove(folder / name);
    if (damagedAt) {
        std::string content = engine::Files(installed()).readText(name);
        content[static_cast<size_t>(*damagedAt * content.size())] ^= 1;
        engine::Files(folder).write(name, content);
    }
}

/// What nothing in the first level can do without.
const std::vector<std::string> NEEDED = {"Dynamic/commands/config.game.bytes",
                                         "Dynamic/commands/user.template.bytes",
                                         "Embed/embed_resources.json",
                                         "Embed/static_files.json",
                                         "graphicsConfigEffects.json",
                                         "graphicsConfigStones.json",
                                         "libs/Gfx.zip",
                                         "locations_zip/location_1.zip",
                                         "locale/en.zip",
                                         "sceneryLibs/common.zip",
                                         "sceneryLibs/allDialogScenery.zip",
                                         "sceneryLibs/fonts.zip",
                                         "sceneryLocations/location1/location1.zip"};

std::vector<std::string> anyFiles(unsigned count, std::mt19937& random) {
    std::vector<std::string> names;
    for (const auto& entry : fs::recursive_directory_iterator(installed())) {
        if (entry.is_regular_file()) {
            names.push_back(entry.path().lexically_relative(installed()));
        }
    }
    std::ranges::sort(names);
    std::ranges::shuffle(names, random);
    names.resize(std::min<size_t>(count, names.size()));
    return names;
}

/// Whether the player reads that the game must be installed again.
bool isToldOfDamage(const test::RunningGame& game) {
    const std::string title(services::ErrorT::in("en", services::ErrorT::DAMAGED).title);
    for (const char* place : {"NativeError", "PopupCanvas.MainBgPopup.tfTitle"}) {
        const display::DisplayObject* found = game.find(place);
        const auto* const layer = dynamic_cast<const display::DisplayObjectContainer*>(found);
        const display::DisplayObject* text = layer && layer->numChildren() > 1 ? layer->getChildAt(1) : found;
        if (const auto* const field = dynamic_cast<const display::TextField*>(text);
            field && field->text().starts_with(title)) {
            return true;
        }
    }
    return false;
}

/// Wins the first level, so that the next games show the map.
void winALevel(const fs::path& dataFolder) {
    test::EmptyGame game("", {.dataFolder = dataFolder});
    net::ApiConnector& connector = net::ApiConnector::getInstance();
    connector.call(make<player::MethodLevelBegin>(1, 0, false, false, false, 0));
    connector.call(make<player::MethodLevelEnd>(1, 1000, 1, true, 0, 0, 0));
    game.waitUntil("the level is won", [&] { return connector.isIdle(); });
    game.quit();
}

/// Goes from the main menu over the map into the second level, or to the message.
void playOrRead(test::RunningGame& game) {
    const auto waitFor = [&](std::string_view what, const std::function<bool()>& isThere) {
        game.waitUntil(fmt::format("{} or the message", what), [&] { return isToldOfDamage(game) || isThere(); });
        return !isToldOfDamage(game);
    };
    if (waitFor("the menu", [&] { return game.tapIfPossible("MainMenu.ButtonPlay"); }) &&
        waitFor("the map", [&] { return game.find("lvl2") && flow::StateManager::getInstance().isStateStarted(); })) {
        test::LevelPlayer::request(2);
        waitFor("the board", [&] {
            game.tapIfPossible("ButtonComicsSkip");
            return test::LevelPlayer::isBoardReady();
        });
    }
}

/// The player's attempts at the second level, each of which may cost a life.
int attempts() {
    return context::AppContext::find<player::M3LocalLevelsProcessor>()
               ? player::M3LocalLevelsProcessor::instance().findLevel(2)["attempts"].asInt()
               : 0;
}

TEST(DamagedInstallation, canBePlayedOrSaysWhatToDo) {
    const unsigned seed = test::numberFromEnvironment("SEED", std::random_device()());
    std::mt19937 random(seed);
    std::vector<std::string> names = anyFiles(test::numberFromEnvironment("SPOILED", 1), random);
    names.push_back(NEEDED[random() % NEEDED.size()]);
    if (std::getenv("SPOILED")) {
        names.insert(names.begin(), NEEDED.begin(), NEEDED.end());
    }
    const test::FreshFolder saves;
    winALevel(saves.path());
    int attemptsBefore = 0;
    for (const std::string& name : names) {
        std::optional<double> damagedAt;
        if (random() % 2 != 0) {
            damagedAt = random() % 1000 / 1000.0;
        }
        SCOPED_TRACE(fmt::format("seed {}: {} {}", seed, name,
                                 damagedAt ? fmt::format("is damaged at {}", *damagedAt) : "is missing"));
        const test::FreshFolder content;
        installWithout(name, damagedAt, content.path());
        test::RunningGame game(&make<AppBase>, {.dataFolder = saves.path(), .contentFolder = content.path()});
        try {
            playOrRead(game);
            if (isToldOfDamage(game)) {
                EXPECT_LE(attempts(), attemptsBefore);  // fewer where the player wasn't loaded yet
            } else {
                game.waitUntil("the attempt counts", [&] { return attempts() == attemptsBefore + 1; });
                ++attemptsBefore;
            }
        } catch (const std::exception& error) {
            ADD_FAILURE() << error.what() << "\n" << game.log.takeErrors();
        }
        game.log.takeErrors();
    }
}

/// The packed levels of the first location, but the second one unreadable.
Bytes levelsWithABrokenOne(const std::string& library) {
    const engine::ZipReader packed(std::make_shared<const Bytes>(engine::Files(installed()).read(library)));
    engine::ZipWriter changed;
    for (const std::string& name : packed.names()) {
        const auto broken = std::as_bytes(std::span(std::string_view("broken")));
        changed.add(name, name == "level_2_ab0.xml" ? Bytes(broken.begin(), broken.end()) : packed.read(name));
    }
    return changed.finish();
}

TEST(DamagedDownload, ofLevelsGivesWayToThePackedOnes) {
    const std::string library = "locations_zip/location_1.zip";
    const test::FreshFolder saves;
    winALevel(saves.path());
    test::RunningGame game(&make<AppBase>, {.dataFolder = saves.path()});
    game.waitFor("MainMenu.ButtonPlay");
    assets::ResourcesConfig& resources = assets::ResourcesConfig::getInstance();
    resources.localResources.saveOrUpdateFile(library, levelsWithABrokenOne(library),
                                              resources.versionsFactory.getFileVersion(library),
                                              resources.embedResources.getVersion(library));
    playOrRead(game);
    EXPECT_TRUE(test::LevelPlayer::isBoardReady());
    EXPECT_FALSE(resources.localResources.hasFile(library));
    EXPECT_THAT(game.log.takeErrors(), testing::HasSubstr("Can't load item " + library));
}

}  // namespace
}  // namespace game::app
