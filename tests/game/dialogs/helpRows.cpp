#include "assets/CoreLoader.h"
#include "assets/libraries/AssetManager.h"
#include "player/dialogs/levelDialogs.h"
#include "tests/game/dialogs/DialogRow.h"

namespace game::test {

namespace {

/// The pictures are made of the board's art.
void loadBoardArt(EmptyGame& game) {
    if (!assets::AssetManager::getByName("GFX")) {
        assets::CoreLoader::getInstance()->loadFieldGfxCore();
    }
    game.waitUntil("the board's art", [] {
        const Ref<assets::AssetsLibrary> art = assets::AssetManager::getByName("GFX");
        return art && art->isReallyReady();
    });
}

DialogRow helpRow(std::string variant, int id) {
    const auto sample = [id] {
        const auto params = make<player::HelpDialogParams>();
        params->tutorialId = id;
        return params;
    };
    return {.sample = {player::TUTOR_DIALOG, sample},
            .variant = std::move(variant),
            .closeButton = "ButtonContinue",
            .prepare = loadBoardArt};
}

const DialogRows HELP_ROWS{helpRow("small", 16), helpRow("large", 9)};

}  // namespace

}  // namespace game::test
