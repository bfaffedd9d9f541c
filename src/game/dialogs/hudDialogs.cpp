/*
 * Binds the two booster dialogs and the pause dialog to their keys.
 */
#include "dialogs/boosters/BoosterBuyDialog.h"
#include "dialogs/boosters/BoosterUnlockDialog.h"
#include "dialogs/level/GamePauseDialog.h"
#include "game/dialogs/registerDialogs.h"
#include "player/dialogs/levelDialogs.h"
#include "player/dialogs/rewardDialogs.h"

namespace game::app {

void registerHudDialogs(ui::DialogManager& manager) {
    manager.registerDialog<dialogs::BoosterBuyDialog>(player::BOOSTER_SHOP_DIALOG);
    manager.registerDialog<dialogs::BoosterUnlockDialog>(player::BOOSTERS_UNLOCK_DIALOG);
    // CloseGuard looks for this key's id to learn whether its exit question is open, so the pause
    // dialog must stay registered under it.
    manager.registerDialog<dialogs::GamePauseDialog>(player::GAME_PAUSE_DIALOG);
}

}  // namespace game::app
