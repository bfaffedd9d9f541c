/*
 * Supplies the row for the comic dialog, whose parameters are made on demand from the comic data
 * under the key farm_1 and an empty callback.
 */
#include "player/dialogs/ComixDialogParams.h"
#include "tests/game/dialogs/DialogRow.h"

namespace game::test {

namespace {

Ref<player::ComixDialogParams> sampleComic() {
    return make<player::ComixDialogParams>(match3::ComixDialogData::findByKey("farm_1"), Delegate<void()>());
}

const DialogRows COMIX_ROWS{
    {.sample = {player::COMIX_DIALOG, sampleComic}, .closeButton = "ButtonComicsSkip", .secondsToSettle = 3},
};

}  // namespace

}  // namespace game::test
