/*
 * Supplies rows for the booster shop, the booster unlock and the pause dialog. Each row makes
 * fresh parameters when asked, and the two booster rows both use explodeSquare so that they show
 * the same booster.
 */
#include "player/dialogs/levelDialogs.h"
#include "player/dialogs/rewardDialogs.h"
#include "tests/game/dialogs/DialogRow.h"

namespace game::test {
namespace {

const DialogRows HUD_ROWS{
    {.sample = {player::BOOSTER_SHOP_DIALOG, [] { return make<player::BoosterBuyWindowParams>("explodeSquare"); }},
     .closesOnBack = true},
    {.sample = {player::BOOSTERS_UNLOCK_DIALOG,
                [] { return make<player::BoosterUnlockWindowParams>("explodeSquare", 3); }},
     .closeButton = "PopupCanvas.ButtonGet",
     .closesOnBack = true},
    {.sample = {player::GAME_PAUSE_DIALOG, [] { return make<player::GamePauseWindowParams>(); }},
     .closeButton = "PopupCanvas.ButtonContinue"},
};

}  // namespace
}  // namespace game::test
