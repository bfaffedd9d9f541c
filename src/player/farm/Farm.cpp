/*
 * Gives callers the farm from the application's context, or one shared base object when there is
 * none, so they needn't check for null.
 */
#include "player/farm/Farm.h"

#include <algorithm>

#include "platform/context/AppContext.h"

namespace game::player {

Farm& Farm::getInstance() {
    static Farm none;  // has no state
    // Looked up on every call, so a farm added later takes over from the fallback.
    Farm* const farm = context::AppContext::find<Farm>();
    return farm ? *farm : none;
}

bool Farm::isFactoryEvent(std::string_view event) {
    constexpr std::string_view factoryEvents[] = {"farmContractStarted",  "farmContractBoosted", "farmContractTimeEnd",
                                                  "farmContractFinished", "resourceProduced",    "farmBuySlot"};
    return std::ranges::count(factoryEvents, event) > 0;
}

}  // namespace game::player
