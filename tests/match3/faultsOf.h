#pragma once

#include <fmt/format.h>

#include <string>

#include "match3/board/FieldTable.h"

namespace game::match3 {

/// What is wrong with a board on which everything should have come to rest.
std::string faultsOf(const FieldTable& table);

}  // namespace game::match3
