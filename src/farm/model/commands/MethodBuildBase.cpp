#include "farm/model/commands/MethodBuildBase.h"

#include "farm/model/offline/LocalEntityProcessor.h"

namespace game::farm {

void MethodBuildBase::addIdAnd(Params params) {
    _params.set(buildingId.isFake() ? "fakeId" : "id", buildingId.id);
    addParams(params);
}

void MethodBuildBase::addParams(Params params) {
    for (const auto& [name, value] : params) {
        _params.set(name, value);
    }
}

void MethodBuildBase::checkServerResponse(Value& reply) {
    MethodFarm::checkServerResponse(reply);
    LocalEntityProcessor::instance().receivedEntityResponse(reply);
}

}  // namespace game::farm
