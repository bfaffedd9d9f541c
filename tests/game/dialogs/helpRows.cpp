#include "player/dialogs/levelDialogs.h"
#include "tests/game/dialogs/DialogRow.h"

namespace game::test {

namespace {

DialogRow helpRow(std::string variant, int id) {
    const auto sample = [id] {
        const auto params = make<player::HelpDialogParams>();
        params->tutorialId = id;
        return params;
    };
    return {.sample = {player::TUTOR_DIALOG, sample}, .variant = std::move(variant), .closeButton = "ButtonContinue"};
}

const DialogRows HELP_ROWS{helpRow("small", 16), helpRow("large", 9)};

}  // namespace

}  // namespace game::test
