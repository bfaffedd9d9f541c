// What there is to be seen of conveyors; see ViewActions.h.
#pragma once

#include <algorithm>
#include <vector>

#include "match3/mechanics/conveyors/Conveyor.h"

namespace game::match3 {

/// These belts have moved; the stones are on their new cells already.
struct ConveyorMoveViewAction {
    // See CarrierMoveAction.
    static constexpr float OFFSET = 0;
    static constexpr float PAUSE = 0;
    struct End {};

    float getDuration() const {
        float longest = 0;
        for (const Conveyor* conveyor : moved) {
            longest = std::max(longest, conveyor->getTotalTime());
        }
        return longest;
    }

    std::vector<const Conveyor*> moved;
};

}  // namespace game::match3
