// The console's commands, by subject. docs/console.md describes them.
#pragma once

#include "devtools/Command.h"

namespace game::devtools {

class ConsoleManager;

/// Diagnostics, the account, the screen's size and test errors.
Commands engineCommands(ConsoleManager& console);
/// The running board, replays, state switches and the test tools.
Commands boardCommands(ConsoleManager& console);
/// Dialogs that are opened out of turn.
Commands dialogCommands();
/// Gifts, quests, offers and the tutorial.
Commands playerCommands();
Commands postingCommands();
Commands farmCommands();
Commands marketCommands();
/// Timed game events and their leaderboards.
Commands eventCommands();

}  // namespace game::devtools
