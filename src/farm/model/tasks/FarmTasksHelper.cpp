/*
 * Checks whether a task's goals can be paid for, and turns the task's buttons into a scene, a
 * dialog or a change of screen. Starting and speeding up act on the task's open counter only,
 * while canStartTask and completeTask go through all of its goals. The goal's type picks the
 * branch, and scenes are left to FarmTasksScenarios. The search for a running contract is shared
 * with FarmTaskManagerModule, so both agree on what is being produced.
 */
#include "farm/model/tasks/FarmTasksHelper.h"

#include <algorithm>

#include "farm/model/FarmGameEvent.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/tasks/FarmGoal.h"
#include "farm/model/tasks/FarmTasksScenarios.h"
#include "farm/model/user/FarmUser.h"
#include "player/M3Repository.h"
#include "player/dialogs/mapEntryDialogs.h"
#include "player/dialogs/missingItemDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/rewards/Reward.h"
#include "player/rewards/RewardManager.h"
#include "shell/states/StateIds.h"

namespace game::farm {

using player::TaskDataGoal;
using player::UserTask;
using player::UserTaskCounter;

bool FarmTasksHelper::canStartTask(const UserTask& task) const {
    // The check is silent, so asking about a task never opens a dialog; startTask repeats it aloud
    // for the open counter.
    return std::ranges::all_of(task.config->goal,
                               [&task](const TaskDataGoal& goal) { return canStartTaskCounter(task, goal, true); });
}

bool FarmTasksHelper::canStartTaskCounter(const UserTask& task, const TaskDataGoal& goal, bool silent) {
    const auto canPay = [silent](const player::RewardData& reward, const char* action) {
        return player::RewardManager::getInstance().checkRewardRequirements(reward, action, nullptr, !silent);
    };
    const FarmGameConfig& config = FarmGameConfig::instance();
    const bool canFinish = canPay(task.config->reward, player::RewardAction::FINISH);
    // Day goals stop one level short of the last: with a highest level of 50, goals of level 49
    // and up are refused.
    if (goal.type == TaskDataGoal::DAY && goal.level >= config.farmLevels.maxLevel().level - 1) {
        if (!silent) {
            player::openDialog(player::LAST_LOCATION_DIALOG, nullptr, {.top = true});
        }
        return false;
    }
    const BuildingDO* const building =
        goal.type == FarmGoal::ON_FIELD ? config.buildingInfo.getByName(goal.name) : nullptr;
    // The order keeps a refusal to one dialog: if the finishing cost can't be paid, the building's
    // cost isn't checked at all. A building without an upgrade record adds no cost.
    return canFinish && (!building || !building->upgradeDO || canPay(building->upgradeDO->reward, FarmAction::CREATE));
}

void FarmTasksHelper::startTask(UserTask& task) {
    // A task with no open counter has nothing left to start, and the call does nothing.
    const UserTaskCounter* const open = task.openCounter();
    if (open && canStartTaskCounter(task, open->config, false)) {
        startTaskCounter(task, *open);
    }
}

void FarmTasksHelper::startTaskCounter(UserTask& task, const UserTaskCounter& counter) {
    FarmTasksScenarios& scenarios = FarmTasksScenarios::getInstance();
    const TaskDataGoal& goal = counter.config;
    if (goal.type == FarmGoal::ON_FIELD) {
        const BuildingDO* const entity = FarmGameConfig::instance().buildingInfo.getByName(goal.name);
        if (entity && entity->params.getParam("className") == "CowshedAnimal") {
            // The scene for an animal gets the id of its parent, not the name of the animal
            // itself.
            scenarios.animalTaskStartScanario(entity->parentId(), task, counter);
        } else {
            scenarios.fieldTaskStartScanario(goal.name, task, counter);
        }
    } else if (goal.type == FarmGoal::INVENTORY || FarmGoal::isProduction(goal)) {
        findProductAndScroll(goal.name);
    } else if (goal.type == TaskDataGoal::EVENT && goal.event == FarmGameEvent::MARKET_SELL_PACK) {
        // Goals for other events match no branch below either, so starting them does nothing.
        scenarios.marketSellTaskScanario();
    } else if (goal.type == TaskDataGoal::USER && goal.name == "stars") {
        player::M3Repository::getInstance().gotoLastLocation();  // the puzzle's levels give them
    } else if (goal.type == TaskDataGoal::DAY) {
        scenarios.newDayScanario(task);
    } else if (goal.type == TaskDataGoal::ORDER) {
        scenarios.orderQuest(task);
    } else if (goal.type == FarmGoal::SCENARIO) {
        scenarios.scenarioQuest(task);
    }
}

void FarmTasksHelper::speedUpTask(UserTask& task) {
    const UserTaskCounter* const open = task.openCounter();
    if (!open) {
        return;
    }
    const TaskDataGoal& goal = open->config;
    if (goal.type == FarmGoal::ON_FIELD) {
        // Finds the building by tag without asking whether it is being upgraded; that is left to
        // the scenario.
        if (const Ref<FarmBuilding> building = FarmUser::instance().getFarmBuildingByTag(goal.name)) {
            FarmTasksScenarios::getInstance().boostBuildingWDialog(*building);
        }
    } else if (const auto factory = FarmGoal::isProduction(goal) ? activeContractBuilding(goal.name) : nullptr) {
        // The active contract is a pointer into the contracts vector, so the distance from its
        // start is the index: a pointer to the third contract gives 2. This holds only while
        // activeContract() points into that same vector.
        const auto index = factory->params.activeContract() - factory->params.contracts.data();
        FarmTasksScenarios::getInstance().boostContractWDialog(*factory, static_cast<int>(index));
    }
}

void FarmTasksHelper::completeTask(UserTask& task) {
    for (const TaskDataGoal& goal : task.config->goal) {
        if (goal.type == FarmGoal::ON_FIELD) {
            FarmTasksScenarios::getInstance().completeTaskScanario(goal.name);
        }
    }
}

void FarmTasksHelper::findProductAndScroll(std::string_view name) {
    // Money and stars get a dialog of their own; any other name is taken for a product on the
    // field.
    if (name == player::RewardNames::FARM_MONEY) {
        player::openDialog(player::LACKS_MONEY_DIALOG, nullptr, {.top = true});
    } else if (name == player::RewardNames::FARM_STARS) {
        player::openDialog(player::LACKS_STARS_DIALOG, nullptr, {.top = true});
    } else {
        FarmTasksScenarios::getInstance().fieldProductScanario(name);
    }
}

bool FarmTasksHelper::isFarmShown() {
    return shell::Repository::getInstance()->getCurrentStateName() == shell::StateIds::FARM;
}

Ref<FarmBuilding> FarmTasksHelper::activeContractBuilding(std::string_view productName) {
    if (!isFarmShown()) {
        return nullptr;
    }
    const auto makesIt = [productName](const Contract* running) {
        // The running contract may be null, as may its record; neither makes anything.
        return running && running->contract && running->contract->produceRewardItem.itemName == productName;
    };
    Ref<FarmBuilding> producing;
    for (const auto& [id, entity] : FarmUser::instance().entities()) {
        const std::vector<Contract>& contracts = entity->params.contracts;
        // A ready product ends the whole search, even if a factory that is still producing it was
        // found before. Only the first contract of each factory is looked at for this.
        if (!contracts.empty() && contracts.front().completed() && makesIt(&contracts.front())) {
            return nullptr;
        }
        // The first producing factory is kept, but the loop goes on, because a later one may have
        // the product ready and turn the answer into null.
        if (!producing && makesIt(entity->params.activeContract())) {
            producing = entity;
        }
    }
    return producing;
}

}  // namespace game::farm
