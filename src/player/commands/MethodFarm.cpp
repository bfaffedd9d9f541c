#include "player/commands/MethodFarm.h"

#include "player/farm/Farm.h"

namespace game::player {

void MethodFarm::markAsTurbo() {
    Method::markAsTurbo();
    if (Farm::getInstance().isSyncRunning()) {
        skipRequest();
    }
    Farm::getInstance().incrementSync();
}

void MethodFarm::checkServerResponse(Value& /*reply*/) {
    Farm::getInstance().decrementSync();
}

}  // namespace game::player
