#include "player/commands/MethodFarm.h"

#include "net/ApiConnector.h"
#include "player/farm/Farm.h"

namespace game::player {

void MethodFarm::markAsTurbo() {
    Method::markAsTurbo();
    if (_isRefused) {
        return;
    }
    if (Farm::getInstance().isSyncRunning() && !skipped()) {
        skipRequest();
        api().markLocalChanged();  // a farm sync carries no coins, boosters or lives
    }
    Farm::getInstance().incrementSync();
}

Value MethodFarm::refuse(std::string_view why) {
    _isRefused = true;
    skipRequest();
    return net::ApiConnector::makeErrorResponse(net::ApiErrorCodes::REFUSED, why);
}

Value MethodFarm::answerOrRefuse(Value response) {
    return response.isNull() ? refuse("the farm's rules refuse it") : makeResponse(std::move(response));
}

void MethodFarm::checkServerResponse(Value& /*reply*/) {
    if (turbo()) {
        Farm::getInstance().decrementSync();
    }
}

}  // namespace game::player
