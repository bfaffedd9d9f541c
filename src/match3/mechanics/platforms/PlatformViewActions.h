// What there is to be seen of platforms; see ViewActions.h.
#pragma once

#include <algorithm>
#include <vector>

#include "match3/mechanics/platforms/Platform.h"

namespace game::match3 {

/// These platforms have moved; their cells are at the new places already.
struct PlatformsMoveViewAction {
    // See CarrierMoveAction.
    static constexpr float OFFSET = 0.2f;
    static constexpr float PAUSE = 0.1f;
    struct End {};

    float getDuration() const {
        float longest = 0;
        for (const Platform* platform : moved) {
            longest = std::max(longest, platform->calcDuration());
        }
        return longest;
    }

    std::vector<const Platform*> moved;
};

}  // namespace game::match3
