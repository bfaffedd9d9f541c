#pragma once

#include <vector>

#include "match3/board/Position.h"
#include "platform/base/Value.h"

namespace game::match3 {

/// A cell where climbing stones begin or end.
struct ClimbData {
    // The values of `type`.
    static constexpr int SPAWN = 1;
    static constexpr int EXIT = 2;

    ClimbData() = default;
    explicit ClimbData(const Value& settings);

    bool isActive(int asType) const { return active && type == asType; }

    int type = 0;
    bool visible = false;
    bool hide = false;
    /// The cells that belong to this climb cell.
    std::vector<Position> area;
    bool active = true;
    /// The climber that last left here was the one that broke the exit open.
    bool showExplosion = false;
};

}  // namespace game::match3
