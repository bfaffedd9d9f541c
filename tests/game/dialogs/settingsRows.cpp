

/*
 * Lists the settings dialogs and two related ones, and has the first level won before either
 * settings dialog opens.
 */
#include "net/ApiConnector.h"
#include "player/commands/LevelCommands.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/dialogs/settingsDialogs.h"
#include "player/dialogs/socialLoginDialogs.h"
#include "tests/game/dialogs/DialogRow.h"

namespace game::test {

namespace {

/// Only then do the settings have a button to leave the game.
void winTheFirstLevel(EmptyGame& game) {
    // The win is sent as a command, the way the game reports it, and not written into the player's
    // data.
    net::ApiConnector::getInstance().call(make<player::MethodLevelEnd>(1, 1000, 1, true, 0, 0, 0));
    // Gives the command time to take effect.
    game.player().seconds(0.2);
}

const DialogRows SETTINGS_ROWS{
    {.sample = {player::SETTINGS_DIALOG}, .closesOnBack = true, .prepare = winTheFirstLevel},
    {.sample = {player::SMALL_SETTINGS_DIALOG}, .closesOnBack = true, .prepare = winTheFirstLevel},
    {.sample = {player::CONNECT_DIFFERENT_NETWORK_DIALOG, [] { return make<shell::DialogWindowParams>(); }}},
    {.sample = {player::INSTALL_MOB_DIALOG}},
};

}  // namespace

}  // namespace game::test
