#pragma once

#include <fmt/format.h>

#include <string>

#include "match3/board/FieldTable.h"
#include "match3/board/MotionData.h"
#include "match3/generation/CellSelectors.h"
#include "match3/mechanics/motion/MotionController.h"

namespace game::match3 {

/// Whether the cell is a finish of a road, or part of a portal.
bool isCovered(const FieldTable& table, const GameCell* cell);

/// What is wrong with a board on which everything should have come to rest.
std::string faultsOf(const FieldTable& table);

}  // namespace game::match3
