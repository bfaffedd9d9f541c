#pragma once

#include <string_view>

#include "platform/base/Log.h"
#include "platform/context/AppContext.h"
#include "player/tasks/UserTask.h"

namespace game::farm {

class FarmBuilding;

/// What the buttons of a task make happen on the field: mostly a scene that moves the camera somewhere. The farm's
/// screen puts a subclass into the application's context; without one, nothing happens.
class FarmTasksScenarios : public Object {
public:
    using Task = player::UserTask;
    using Counter = player::UserTaskCounter;

    static FarmTasksScenarios& getInstance();

    virtual void fieldTaskStartScanario(std::string_view /*buildingName*/, Task&, const Counter&) { missing(); }
    virtual void animalTaskStartScanario(std::string_view /*buildingName*/, Task&, const Counter&) { missing(); }
    virtual void completeTaskScanario(std::string_view /*name*/) { missing(); }
    virtual void marketSellTaskScanario() { missing(); }
    virtual void fieldProductScanario(std::string_view /*productName*/) { missing(); }
    virtual void newDayScanario(Task&) {}
    virtual void scenarioQuest(Task&) {}
    virtual void orderQuest(Task&) {}

    /// Opens "PopupBuildBoost" for the building's object on the field.
    virtual void boostBuildingWDialog(FarmBuilding& /*building*/) { missing(); }
    /// Has the factory's object on the field offer to boost the contract with this index.
    virtual void boostContractWDialog(FarmBuilding& /*factory*/, int /*contractIndex*/) { missing(); }

private:
    static void missing() { notBuiltYet("the scenes of the farm's tasks"); }
};

}  // namespace game::farm
