/*
 * Keeps a command about a placed entity tied to that entity while its id changes from one made on
 * the device to the server's.
 */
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

void MethodBuildBase::addParamsIntoDictionary(Value& vars) {
    if (_params.has("fakeId")) {  // the server may have numbered the entity since the command was made
        const std::string id = textOf(LocalEntityProcessor::instance().getFarmBuildingById(buildingId.id)["id"]);
        // Looked up at sending time; while the id is still a fake one, "fakeId" stays.
        if (!FarmBuildingID::isFakeID(id)) {
            _params.remove("fakeId");
            _params.set("id", id);
        }
    }
    // Comes last, so that the request gets the replaced id.
    MethodFarm::addParamsIntoDictionary(vars);
}

void MethodBuildBase::checkServerResponse(Value& reply) {
    MethodFarm::checkServerResponse(reply);
    LocalEntityProcessor::instance().receivedEntityResponse(reply);
}

}  // namespace game::farm
