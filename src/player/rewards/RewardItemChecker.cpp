/*
 * Reads the amount through the stored function, and reports an item without one by an error that
 * holds its name.
 */
#include "player/rewards/RewardItemChecker.h"

#include <stdexcept>

namespace game::player {

int RewardItemChecker::currentValue() const {
    if (!_amount) {
        throw std::invalid_argument("Invalid rewardItemName == " + _rewardItemName);
    }
    return _amount();
}

}  // namespace game::player
