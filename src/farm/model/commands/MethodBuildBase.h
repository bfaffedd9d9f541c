#pragma once

#include "farm/model/user/FarmBuilding.h"
#include "player/commands/MethodFarm.h"

namespace game::farm {

/// The base of the commands about one placed entity. The server's reply confirms one change of each entity that it
/// names, and gives those that were made on the device their ids.
class MethodBuildBase : public player::MethodFarm {
protected:
    MethodBuildBase(std::string method, FarmBuildingID id) : MethodFarm(std::move(method)), buildingId(std::move(id)) {}

    /// Adds the entity's id, as "id" or "fakeId", and then these parameters.
    void addIdAnd(Params params);
    void addParams(Params params);

    void addParamsIntoDictionary(Value& vars) override;
    void checkServerResponse(Value& reply) override;

    FarmBuildingID buildingId;
};

}  // namespace game::farm
