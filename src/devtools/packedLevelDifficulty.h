// What a server reads from its own copy of the levels, as it is not on the wire. Here it comes from the archives that
// are packed with the game. Needs a player in the application's context.
#pragma once

#include "match3/levels/DataSources.h"

namespace game::devtools {

int packedLevelDifficulty(int level);
/// All 0 for a level that isn't packed.
match3::StarsDataSource packedLevelStars(int level);

}  // namespace game::devtools
