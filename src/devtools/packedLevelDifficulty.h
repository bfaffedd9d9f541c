#pragma once

namespace game::devtools {

/// A level's difficulty, read from the archives that are packed with the game. It is not on the wire: a server has it
/// from its own copy of the level. Needs a player in the application's context.
int packedLevelDifficulty(int level);

}  // namespace game::devtools
