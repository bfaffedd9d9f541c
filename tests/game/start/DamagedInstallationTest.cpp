// One file of the installation is damaged or missing. SPOILED=500 is the long run, and SEED=7 repeats one.
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <random>

#include "flow/StateManager.h"
#include "game/AppBase.h"
#include "net/ApiConnector.h"
#include "platform/engine/Files.h"
#include "player/commands/LevelCommands.h"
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

/// The same files, as links, but one of them missing or with a changed byte.
void installWithout(const std::string& name, bool isMissing, const fs::path& folder) {
    for (const auto& entry : fs::recursive_directory_iterator(installed())) {
        const fs::path place = folder / entry.path().lexically_relative(installed());
        entry.is_directory() ? fs::create_directories(place), void() : fs::create_symlink(entry.path(), place);
    }
    fs::remove(folder / name);
    if (!isMissing) {
        std::string content = engine::Files(installed()).readText(name);
        content[content.size() / 2] ^= 1;
        engine::Files(folder).write(name, content);
    }
}

/// What nothing in the first level can do without.
const std::vector<std::string> NEEDED = {"Dynamic/commands/config.game.bytes",
                                         "Dynamic/commands/user.template.bytes",
                                         "Embed/embed_resources.json",
                                         "Embed/static_files.json",
                                         "locations_zip/location_1.zip",
                                         "locale/en.zip",
                                         "sceneryLibs/common.zip",
                                         "sceneryLibs/allDialogScenery.zip",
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
    for (const std::string& name : names) {
        const bool isMissing = random() % 2 == 0;
        SCOPED_TRACE(fmt::format("seed {}: {} {}", seed, name, isMissing ? "is missing" : "is damaged"));
        const test::FreshFolder content;
        installWithout(name, isMissing, content.path());
        test::RunningGame game(&make<AppBase>, {.dataFolder = saves.path(), .contentFolder = content.path()});
        try {
            playOrRead(game);
        } catch (const std::exception& error) {
            ADD_FAILURE() << error.what() << "\n" << game.log.takeErrors();
        }
        game.log.takeErrors();
    }
}

}  // namespace
}  // namespace game::app
