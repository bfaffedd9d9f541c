#pragma once

#include "farm/field/objects/BuildingBase.h"

namespace game::farm {

/// Makes the object for a record. Its class is named by the configuration's parameter "className".
class BuildingsFactory {
public:
    /// Makes the object for an entity that the player owns.
    static Ref<BuildingBase> createBuilding(const Ref<FarmBuilding>& entity);
    /// Makes the object for a place on which the player hasn't built yet.
    Ref<BuildingBase> createSlot(const BuildingDO& info);
    /// Makes an object for scenery or a character, which the server doesn't know.
    Ref<BuildingBase> createFakeObject(const BuildingDO& info);
    /// A record at the configuration's own place, with the id "-1", then "-2" and so on.
    Ref<FarmBuilding> createFakeData(const BuildingDO& info);

private:
    int _fakeIdCounter = -1;
};

}  // namespace game::farm
