/*
 * Answers requests of the task model with scenes and dialogs on the farm. The scenes go through
 * playOnFarm() and the building dialogs through objectOnFarm(), and both ask activeFarm() first,
 * so these requests lapse when the player is elsewhere. scenarioQuest() needs no farm, as it goes
 * to the user's tasks.
 */
#include "farm/field/scenes/tasks/DovizudivTasksScenarios.h"

#include "farm/field/BuilderState.h"
#include "farm/field/farmDialogs.h"
#include "farm/field/objects/FactoryBase.h"
#include "farm/field/scenes/tasks/MarketSellTaskScanario.h"
#include "farm/field/scenes/tasks/taskScenes.h"
#include "farm/model/config/FarmGameConfig.h"
#include "player/dialogs/openDialog.h"
#include "player/tasks/TasksManager.h"
#include "player/user/User.h"

namespace game::farm {

namespace {

// Null unless the farm exists, is initialized and is active. Ask anew for each request, because
// the state can change in between.
BuilderState* activeFarm() {
    BuilderState* const state = BuilderState::instance();
    return state && state->initialized() && state->active() ? state : nullptr;
}

void playOnFarm(const Ref<AnimationScenarioBase>& scene) {
    // A scene that finds no active farm is dropped, not kept for later.
    if (activeFarm()) {
        activeFarm()->animations().add(scene);
    }
}

Ref<BuilderObjectBase> objectOnFarm(const FarmBuilding& entity) {
    return activeFarm() ? activeFarm()->getField()->getObjectById(entity.id) : nullptr;
}

}  // namespace

void DovizudivTasksScenarios::fieldTaskStartScanario(std::string_view buildingName, Task& task, const Counter&) {
    playOnFarm(make<FieldTaskStartScanario>(std::string(buildingName), refTo(&task)));
}

void DovizudivTasksScenarios::animalTaskStartScanario(std::string_view buildingName, Task&, const Counter& counter) {
    const BuildingDO* const animal = FarmGameConfig::instance().buildingInfo.getByName(counter.config.name);
    // An unknown animal, or one without products, gives an empty product name; front() on an empty
    // list would be undefined.
    const bool isKnown = animal && !animal->productNames.empty();
    playOnFarm(make<AnimalTaskStartScanario>(std::string(buildingName), isKnown ? animal->productNames.front() : ""));
}

void DovizudivTasksScenarios::completeTaskScanario(std::string_view name) {
    playOnFarm(make<CompleteTaskScanario>(std::string(name)));
}

void DovizudivTasksScenarios::marketSellTaskScanario() {
    playOnFarm(make<MarketSellTaskScanario>());
}

void DovizudivTasksScenarios::fieldProductScanario(std::string_view productName) {
    playOnFarm(make<FieldProductScanario>(std::string(productName)));
}

void DovizudivTasksScenarios::scenarioQuest(Task& task) {
    // Fires the trigger of the task's creation once more.
    player::User::instance().tasks().trigerCreated(task.name());
}

void DovizudivTasksScenarios::boostBuildingWDialog(FarmBuilding& building) {
    if (const Ref<BuilderObjectBase> object = objectOnFarm(building)) {
        player::openDialog(BUILD_BOOST_DIALOG, make<MetagameBuildingDialogParams>(object), {.top = true});
    }
}

void DovizudivTasksScenarios::boostContractWDialog(FarmBuilding& factory, int contractIndex) {
    // The cast gives null for a missing object as well as for a building that is no factory, so
    // one test covers both.
    if (const auto object = std::dynamic_pointer_cast<FactoryBase>(objectOnFarm(factory))) {
        object->boostContractWDialog(contractIndex);
    }
}

}  // namespace game::farm
