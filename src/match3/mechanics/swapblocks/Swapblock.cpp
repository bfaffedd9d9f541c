/*
 * Derives the slide time from the block's last path and speedTime.
 */
#include "match3/mechanics/swapblocks/Swapblock.h"

#include "match3/mechanics/activation/paths.h"

namespace game::match3 {

float Swapblock::getTotalTime() const {
    return getSlideDuration(path, data->speedTime);
}

}  // namespace game::match3
