// Walls that keep stones from leaving a cell on some of its sides.
#pragma once

#include "match3/board/Direction.h"

namespace game::match3::ClinchData {

/// Whether the table has this id. 0, an open cell, isn't in it.
bool isKnown(int clinchId);

/// Whether a cell with this clinch is closed in a direction. 0 is an open cell; an id that the table doesn't have
/// closes nothing.
bool blocked(int clinchId, const Direction* direction);

}  // namespace game::match3::ClinchData
