// One file of the installation is damaged or missing. SPOILED=500 is the long run.
#include <fmt/format.h>
#include <gmock/gmock.h>

#include <random>

#include "game/AppBase.h"
#include "platform/engine/Files.h"
#include "services/text/ErrorT.h"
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

TEST(DamagedInstallation, canBePlayedOrSaysWhatToDo) {
    const unsigned seed = std::random_device()();
    std::mt19937 random(seed);
    std::vector<std::string> names = anyFiles(test::numberFromEnvironment("SPOILED", 1), random);
    names.push_back(NEEDED[random() % NEEDED.size()]);
    if (std::getenv("SPOILED")) {
        names.insert(names.begin(), NEEDED.begin(), NEEDED.end());
    }
    for (const std::string& name : names) {
        const bool isMissing = random() % 2 == 0;
        SCOPED_TRACE(fmt::format("seed {}: {} {}", seed, name, isMissing ? "is missing" : "is damaged"));
        const test::FreshFolder content;
        installWithout(name, isMissing, content.path());
        test::RunningGame game(&make<AppBase>, {.contentFolder = content.path()});
        try {
            game.waitUntil("the menu or the message",
                           [&] { return isToldOfDamage(game) || game.tapIfPossible("MainMenu.ButtonPlay"); });
            game.waitUntil("the board or the message", [&] {
                game.tapIfPossible("ButtonComicsSkip");
                return isToldOfDamage(game) || test::LevelPlayer::isBoardReady();
            });
        } catch (const std::exception& error) {
            ADD_FAILURE() << error.what() << "\n" << game.log.takeErrors();
        }
        game.log.takeErrors();
    }
}

}  // namespace
}  // namespace game::app
