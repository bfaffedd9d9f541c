#pragma once

#include "farm/model/tasks/FarmTasksScenarios.h"

namespace game::farm {

/// Plays the scenes of tasks. It does nothing unless the farm is the active state.
class DovizudivTasksScenarios : public FarmTasksScenarios {
public:
    void fieldTaskStartScanario(std::string_view buildingName, Task& task, const Counter& counter) override;
    void animalTaskStartScanario(std::string_view buildingName, Task& task, const Counter& counter) override;
    void completeTaskScanario(std::string_view name) override;
    void marketSellTaskScanario() override;
    void fieldProductScanario(std::string_view productName) override;
    /// Lets the player hear the task's speech, which he may have left before its end.
    void scenarioQuest(Task& task) override;
    void boostBuildingWDialog(FarmBuilding& building) override;
    void boostContractWDialog(FarmBuilding& factory, int contractIndex) override;
};

}  // namespace game::farm
