#pragma once

#include <string_view>

#include "platform/context/AppContext.h"
#include "player/tasks/UserTask.h"

namespace game::farm {

class FarmBuilding;

/// What the buttons of a task make happen on the field: mostly a scene that moves the camera somewhere. The
/// application puts a subclass into its context; without one, nothing happens.
class FarmTasksScenarios : public Object {
public:
    using Task = player::UserTask;
    using Counter = player::UserTaskCounter;

    static FarmTasksScenarios& getInstance();

    virtual void fieldTaskStartScanario(std::string_view /*buildingName*/, Task&, const Counter&) {}
    virtual void animalTaskStartScanario(std::string_view /*buildingName*/, Task&, const Counter&) {}
    virtual void completeTaskScanario(std::string_view /*name*/) {}
    virtual void marketSellTaskScanario() {}
    virtual void fieldProductScanario(std::string_view /*productName*/) {}
    virtual void newDayScanario(Task&) {}
    virtual void scenarioQuest(Task&) {}
    virtual void orderQuest(Task&) {}

    /// Opens "PopupBuildBoost" for the building's object on the field.
    virtual void boostBuildingWDialog(FarmBuilding& /*building*/) {}
    /// Has the factory's object on the field offer to boost the contract with this index.
    virtual void boostContractWDialog(FarmBuilding& /*factory*/, int /*contractIndex*/) {}
};

}  // namespace game::farm
