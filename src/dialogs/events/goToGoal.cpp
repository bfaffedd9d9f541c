/*
 * Turns the goal of an event into a move to another place in the game. goToGoal() sorts goals by
 * type: the match-3 types lead to a level, and factory events lead to the farm, with the goal's
 * name taken as the product. Both paths first ask whether BuilderState has an instance, because
 * what they do depends on whether the farm is open.
 */
#include "dialogs/events/goToGoal.h"

#include "farm/field/BuilderField.h"
#include "farm/field/BuilderState.h"
#include "farm/field/objects/FactoryBase.h"
#include "farm/field/objects/selectors.h"
#include "farm/field/views/DiderDependedView.h"
#include "farm/model/config/FarmGameConfig.h"
#include "match3/levels/LevelsManager.h"
#include "match3/levels/LocationManager.h"
#include "player/M3Repository.h"
#include "player/farm/Farm.h"
#include "player/user/M3User.h"
#include "screens/map/StateDialogsHelper.h"
#include "shell/states/StateIds.h"

namespace game::dialogs {

namespace {

bool isCounterToOpenLevelBegin(std::string_view type) {
    return type == "m3field" || type == "m3level" || type == "m3levelattempt" || type == "m3stars";
}

// Opens the start dialog directly only away from the farm and for a level that exists. On the
// farm, or when findLastLevel() gives a number without a level, it goes to the last location
// instead.
void openLevelDialog() {
    const int level = player::M3User::instance().findLastLevel();
    if (!farm::BuilderState::instance() && context::AppContext::get<match3::LevelsManager>().hasLevel(level)) {
        screens::StateDialogsHelper::getInstance().levelStarter().openGameStartDialog(
            level, match3::LocationManager::getInstance().getLocationFromLevel(level));
    } else {
        player::M3Repository::getInstance().gotoLastLocation();
    }
}

// Works backwards from the product: the contracts whose "finish" reward contains it, the buildings
// with those contracts, and then the objects of these kinds on the field. Only the first object
// found is considered. The result is null if there is none or if it leads to no factory.
Ref<farm::FactoryBase> getFactoryBuilding(const farm::BuilderField& field, std::string_view resource) {
    const farm::FarmGameConfig& config = farm::FarmGameConfig::instance();
    const auto contracts = config.listContractsData.getAllByRewardItemName("finish", resource);
    const auto objects =
        field.selectObjects(farm::ArrayOfDOSelector{config.buildingInfo.getAllBuildingsByContracts(contracts)});
    const auto building = objects.empty() ? nullptr : std::dynamic_pointer_cast<farm::BuildingBase>(objects.front());
    // Leaves with the factory itself, or with null if there is no building. Another kind of
    // building is followed to its target below.
    if (const auto factory = std::dynamic_pointer_cast<farm::FactoryBase>(building); factory || !building) {
        return factory;
    }
    return std::dynamic_pointer_cast<farm::FactoryBase>(farm::DiderDependedView::targetOf(*building));
}

void openMetaState(std::string_view resource) {
    farm::BuilderState* const state = farm::BuilderState::instance();
    if (!state) {
        // Only requests the farm; the product is not passed on, so scrolling takes place only if
        // the farm is already open.
        player::M3Repository::getInstance().stateManager->manualStateRequest(shell::StateIds::FARM, {});
    } else if (const auto factory = state->getField() ? getFactoryBuilding(*state->getField(), resource) : nullptr) {
        state->scrollToBuildng(*factory, true);
    }
}

}  // namespace

void goToGoal(const player::TaskDataGoal& goal) {
    if (isCounterToOpenLevelBegin(goal.type)) {
        openLevelDialog();
    } else if (goal.type == player::TaskDataGoal::EVENT && player::Farm::isFactoryEvent(goal.event)) {
        openMetaState(goal.name);
    }
}

}  // namespace game::dialogs
