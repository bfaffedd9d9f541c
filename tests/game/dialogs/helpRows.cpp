/*
 * Supplies two rows for the tutorial dialog, which differ in the tutorial's id and the variant
 * name. Both load the board's art first.
 */
#include "assets/CoreLoader.h"
#include "player/dialogs/levelDialogs.h"
#include "tests/game/dialogs/DialogRow.h"
#include "tests/game/dialogs/preparePlayer.h"

namespace game::test {

namespace {

/// The pictures are made of the board's art.
void loadBoardArt(EmptyGame& game) {
    loadArt(game, "GFX", [] { assets::CoreLoader::getInstance()->loadFieldGfxCore(); });
}

DialogRow helpRow(std::string variant, int id) {
    // The id is captured by value, because the row calls this function after helpRow has returned.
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
