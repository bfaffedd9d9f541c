#include "player/farm/Farm.h"

#include <algorithm>

#include "platform/base/Log.h"
#include "platform/context/AppContext.h"

namespace game::player {

Farm& Farm::getInstance() {
    return context::AppContext::get<Farm>();
}

bool Farm::isFactoryEvent(std::string_view event) {
    constexpr std::string_view factoryEvents[] = {"farmContractStarted",  "farmContractBoosted", "farmContractTimeEnd",
                                                  "farmContractFinished", "resourceProduced",    "farmBuySlot"};
    return std::ranges::count(factoryEvents, event) > 0;
}

Farm::UserValues Farm::user() const {
    notBuiltYet("the farm's user");
    return {};
}

Farm::Entity Farm::entity(std::string_view) const {
    notBuiltYet("the farm's entities");
    return {};
}

bool Farm::isEffect(std::string_view) const {
    notBuiltYet("the farm's effects");
    return false;
}

int Farm::inventoryCount(std::string_view) const {
    notBuiltYet("the farm's inventory");
    return 0;
}

int Farm::effectCount(std::string_view) const {
    notBuiltYet("the farm's effects");
    return 0;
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
