#pragma once

#include "devtools/packedLevelDifficulty.h"

namespace game::stand_in {

using devtools::packedLevelDifficulty;

}  // namespace game::stand_in
