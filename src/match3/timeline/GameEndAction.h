#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

/// The level ends, won or lost.
class GameEndAction : public BaseAction {};

}  // namespace game::match3
