

#include "player/dialogs/mapEntryDialogs.h"
#include "player/dialogs/settingsDialogs.h"
#include "player/dialogs/socialLoginDialogs.h"
#include "tests/game/dialogs/DialogRow.h"

namespace game::test {

namespace {

const DialogRows SETTINGS_ROWS{
    {.sample = {player::SETTINGS_DIALOG}, .closesOnBack = true},
    {.sample = {player::SMALL_SETTINGS_DIALOG}, .closesOnBack = true},
    {.sample = {player::CONNECT_DIFFERENT_NETWORK_DIALOG, [] { return make<shell::DialogWindowParams>(); }}},
    {.sample = {player::INSTALL_MOB_DIALOG}},
};

}  // namespace

}  // namespace game::test
