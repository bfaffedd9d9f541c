// What there is to be seen of swap blocks; see ViewActions.h.
#pragma once

#include <algorithm>
#include <vector>

#include "match3/mechanics/swapblocks/Swapblock.h"

namespace game::match3 {

/// These blocks have moved; they close the sides of their new cells already.
struct SwapblockMoveViewAction {
    float getDuration() const {
        float longest = 0;
        for (const Swapblock* block : swapblocks) {
            longest = std::max(longest, block->getTotalTime());
        }
        return longest;
    }

    std::vector<const Swapblock*> swapblocks;
};

}  // namespace game::match3
