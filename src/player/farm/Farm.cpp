#include "player/farm/Farm.h"

#include <algorithm>

#include "platform/base/Log.h"
#include "platform/context/AppContext.h"

namespace game::player {

Farm& Farm::getInstance() {
    static Farm none;  // has no state
    Farm* const farm = context::AppContext::find<Farm>();
    return farm ? *farm : none;
}

bool Farm::isFactoryEvent(std::string_view event) {
    constexpr std::string_view factoryEvents[] = {"farmContractStarted",  "farmContractBoosted", "farmContractTimeEnd",
                                                  "farmContractFinished", "resourceProduced",    "farmBuySlot"};
    return std::ranges::count(factoryEvents, event) > 0;
}

void Farm::makeChanged() {
    notBuiltYet("saving the farm and its tasks");
}

void Farm::updateFromResponse(const Value&) {
    notBuiltYet("the farm's offline record");
}

void Farm::incrementSync() {
    notBuiltYet("syncing the farm");
}

void Farm::decrementSync() {
    notBuiltYet("syncing the farm");
}

bool Farm::isSyncRunning() const {
    notBuiltYet("syncing the farm");
    return false;
}

}  // namespace game::player
