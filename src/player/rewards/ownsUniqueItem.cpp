/*
 * Combines the farm's definition of an object with the user's count of it; both must agree.
 */
#include "player/rewards/ownsUniqueItem.h"

#include "player/farm/Farm.h"
#include "player/user/User.h"

namespace game::player {

bool ownsUniqueItem(const std::string& name) {
    return Farm::getInstance().entity(name).isUnique && User::instance().getUserValue(name) > 0;
}

}  // namespace game::player
