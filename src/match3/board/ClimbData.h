#pragma once

#include <vector>

#include "match3/board/Position.h"
#include "platform/base/Value.h"

namespace game::match3 {

/// A cell where climbing stones begin or end.
struct ClimbData {
    ClimbData() = default;
    explicit ClimbData(const Value& settings);

    /// 1 begin, 2 end.
    int type = 0;
    bool visible = false;
    bool hide = false;
    /// The cells that belong to this one.
    std::vector<Position> area;
    bool active = true;
    bool showExplosion = false;
};

}  // namespace game::match3
