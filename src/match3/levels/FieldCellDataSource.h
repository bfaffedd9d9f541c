#pragma once

#include "platform/base/Value.h"

namespace game::match3 {

/// What a level file says about one cell.
struct FieldCellDataSource {
    int posX = 0;
    int posY = 0;
    /// A map from cell keys to their values.
    Value cfg;
};

}  // namespace game::match3
