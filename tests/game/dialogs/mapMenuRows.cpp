/*
 * Describes the tabs of the map menu, the separate leaderboard and mail dialogs and the
 * leaderboard reward as table rows. Three helpers build the rows, since those of one kind differ
 * only in a tab, a dialog class or a flag. The leaderboard and mail rows register their dialog
 * class in the prepare step, which has to happen before the dialog is opened.
 */
#include "dialogs/leaderboard/LeaderboardDialog.h"
#include "dialogs/mail/MailDialog.h"
#include "player/dialogs/mapDialogs.h"
#include "player/dialogs/rewardDialogs.h"
#include "player/quests/LeaderboardQuest.h"
#include "tests/game/dialogs/DialogRow.h"

namespace game::test {

namespace {

using player::MapMenuDialogParams;

// The tab serves twice, as the dialog's parameter and as the variant. All these rows share one
// dialog key, so each tab may appear only once.
DialogRow menuRow(const char* tab) {
    return {.sample = {player::MAP_MENU_DIALOG, [tab] { return make<MapMenuDialogParams>(tab); }},
            .variant = tab,
            .closesOnBack = true};
}

// The caller names the dialog class, which must fit the key.
template <class Dialog>
DialogRow unregisteredRow(shell::DialogKey<> key) {
    return {.sample = {key}, .closesOnBack = true, .isUnregistered = true, .prepare = [key](EmptyGame& game) {
                // The check lets the step run again in the same game without registering the key a
                // second time.
                if (!game.dialogs().isDialogRegistered(key.id)) {
                    game.dialogs().registerDialog<Dialog>(key);
                }
            }};
}

// Both rows get the same task data and differ only in the reward flag, so what changes between
// them comes from that flag alone.
DialogRow topRewardRow(const char* variant, bool isReward) {
    const auto sample = [isReward] {
        const auto params = make<player::LeaderboardRewardDialogParams>();
        params->data = std::make_shared<player::LeaderBoardTaskData>(
            player::LeaderBoardTaskData{.need = 100, .rewards = {{"coins", 500}, {"wand", 2}}});
        params->reward = isReward;
        return params;
    };
    return {.sample = {player::LEADERBOARD_REWARD_DIALOG, sample}, .variant = variant};
}

const DialogRows MAP_MENU_ROWS{
    menuRow(MapMenuDialogParams::SETTINGS),
    menuRow(MapMenuDialogParams::LANG),
    menuRow(MapMenuDialogParams::MAP),
    menuRow(MapMenuDialogParams::MAIL),
    menuRow(MapMenuDialogParams::RATING),
    menuRow(MapMenuDialogParams::QUESTS),
    unregisteredRow<dialogs::LeaderboardDialog>(player::LEADERBOARD_DIALOG),
    unregisteredRow<dialogs::MailDialog>(player::MAIL_DIALOG),
    topRewardRow("reward", true),
    topRewardRow("place", false),
};

}  // namespace

}  // namespace game::test
