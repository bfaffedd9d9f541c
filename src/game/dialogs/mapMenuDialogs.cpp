/*
 * Binds the map menu and the leaderboard reward dialog to their keys; registerMapDialogs holds the
 * rows for other dialogs of the map.
 */
#include "dialogs/leaderboard/LeaderboardRewardDialog.h"
#include "dialogs/map_menu/MapMenuDialog.h"
#include "game/dialogs/registerDialogs.h"
#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/rewardDialogs.h"

namespace game::app {

void registerMapMenuDialogs(ui::DialogManager& manager) {
    manager.registerDialog<dialogs::MapMenuDialog>(player::MAP_MENU_DIALOG);
    manager.registerDialog<dialogs::LeaderboardRewardDialog>(player::LEADERBOARD_REWARD_DIALOG);
}

}  // namespace game::app
