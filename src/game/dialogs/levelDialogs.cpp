/*
 * Registers the dialogs that accompany a level from its start and goal to a win or a loss. Where
 * one class serves several keys, the row passes an id and a factory instead of the key alone, so
 * that the dialog learns on creation which case it stands for.
 */
#include "player/dialogs/levelDialogs.h"

#include "dialogs/help/HelpDialog.h"
#include "dialogs/level/GameGoalDialog.h"
#include "dialogs/level/LevelStartDialog.h"
#include "dialogs/level_lost/LevelPrefailDialog.h"
#include "dialogs/level_lost/LevelRetryDialog.h"
#include "dialogs/level_lost/LooseLifeDialog.h"
#include "dialogs/level_won/BestResultDialog.h"
#include "dialogs/level_won/CelebrationDialog.h"
#include "dialogs/level_won/LevelRewardDialog.h"
#include "dialogs/level_won/LevelWinDialog.h"
#include "game/dialogs/registerDialogs.h"
#include "player/dialogs/eventDialogs.h"

namespace game::app {

namespace {

// Registers one class under the three keys of a set; the caller names Dialog, and Params follows
// from the keys argument. Each factory passes a fixed kind and so needs no capture: the id of
// keys.hard, for example, gets a dialog made with Hard.
template <class Dialog, class Params>
void registerForEachLevelKind(ui::DialogManager& manager, const player::LevelDialogKeys<Params>& keys) {
    using enum dialogs::LevelKind;
    manager.registerDialog(keys.normal.id, [] { return make<Dialog>(Normal); });
    manager.registerDialog(keys.hard.id, [] { return make<Dialog>(Hard); });
    manager.registerDialog(keys.boss.id, [] { return make<Dialog>(Boss); });
}

}  // namespace

void registerLevelDialogs(ui::DialogManager& manager) {
    using namespace dialogs;
    using namespace player;
    registerForEachLevelKind<LevelStartDialog>(manager, GAME_START_DIALOGS);
    manager.registerDialog<GameGoalDialog>(GOAL_DIALOG);
    manager.registerDialog<HelpDialog>(TUTOR_DIALOG);

    // Both celebrations share one class, and the argument alone tells a beaten boss from a triple
    // star.
    manager.registerDialog(GAME_WIN_BOSS_ANIMATION_DIALOG.id,
                           [] { return make<CelebrationDialog>(CelebrationDialog::BOSS_BEATEN); });
    manager.registerDialog(TRIPLE_STAR_DIALOG.id,
                           [] { return make<CelebrationDialog>(CelebrationDialog::TRIPLE_STAR); });
    manager.registerDialog<LevelRewardDialog>(LEVEL_REWARD_DIALOG);
    registerForEachLevelKind<LevelWinDialog>(manager, GAME_WIN_DIALOGS);
    manager.registerDialog<BestResultDialog>(BEST_RESULT_DIALOG);

    manager.registerDialog<LevelPrefailDialog>(GAME_LOSE_DIALOG);
    manager.registerDialog<LooseLifeDialog>(LOOSE_LIFE_DIALOG);
    registerForEachLevelKind<LevelRetryDialog>(manager, RETRY_DIALOGS);
}

}  // namespace game::app
