/*
 * Turns config data into translated texts in two stages: choose a text id, then collect the
 * parameters to put into it. A lock is described from its requirement, a task's title from its
 * goals, and an upgrade from the difference or the total that the next level brings. The helper
 * keeps no state and reads the config singletons on each call, so these must be loaded first.
 * Unknown ids mostly fall back to a more general text.
 */
#include "dialogs/farm/common/DovizudivUpgradeDescriptionHelper.h"

#include <fmt/format.h>

#include <cmath>

#include "assets/DovizudivCoreLoader.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/tasks/FarmGoal.h"
#include "platform/base/Numbers.h"
#include "player/config/GameConfig.h"
#include "player/rewards/Reward.h"
#include "player/rewards/RewardManager.h"
#include "player/tasks/GlobalChecker.h"
#include "services/text/T.h"
#include "ui/images/IRewardsIconHelper.h"

namespace game::dialogs {

using farm::BuildingDO;
using farm::FarmGameConfig;
using services::T;

namespace {

// Gives the words for one goal, or nothing if there are none. A goal of type ON_FIELD yields the
// building's level as a number, not its title, and an unknown building yields an "Err" text that
// shows up in the task's title.
std::optional<std::string> describeGoal(const player::TaskDataGoal& goal) {
    const farm::EntityDOManager& entities = FarmGameConfig::instance().buildingInfo;
    if (goal.type == farm::FarmGoal::ON_FIELD) {
        const BuildingDO* const building = entities.getByTag(goal.name, goal.level);
        return building ? std::to_string(building->viewLevel()) : fmt::format("Err {} lvl {}", goal.name, goal.level);
    }
    if (goal.name.empty()) {
        return {};
    }
    if (const BuildingDO* const entity = entities.getByName(goal.name)) {
        return T::text(entity->title);
    }
    // The id with "_title" wins over the bare name when both exist.
    for (const std::string& id : {goal.name + "_title", goal.name}) {
        if (T::existsId(id)) {
            return T::text(id);
        }
    }
    return {};
}

// Looks at the first contract only; a well without contracts counts as 0.
int waterPerContract(const BuildingDO& well) {
    return well.contracts.empty() ? 0 : well.contracts.front()->reward.getCount(player::RewardAction::FINISH, "water");
}

/// The number in the description of an upgrade.
int upgradeGain(const BuildingDO& info, const BuildingDO& next) {
    constexpr const char* FINISH = player::RewardAction::FINISH;
    // The tags are tested before the effects, so an effect in the reward of these buildings is not
    // described. For the market the number is a difference: going from 6 slots to 8 gives 2.
    if (info.tag == "market") {
        return next.maxSlots() - info.maxSlots();
    }
    // Unlike the market's, this is the amount in the next level's reward as it stands, with
    // nothing subtracted.
    if (info.tag == "barn") {
        return next.reward.getCount(FINISH, player::RewardNames::INVENTORY_SIZE);
    }
    if (info.tag == "well" && info.type == farm::EntityType::TYPE_FACTORY) {
        return waterPerContract(next) - waterPerContract(info);
    }
    const farm::FarmEffectsDOManager& effects = FarmGameConfig::instance().farmEffects;
    // The power is the total for the next level, not the gain over the current one. Without an
    // effect, the number is simply the level reached.
    const farm::FarmEffectDO* const effect = effects.rewardGetEffect(next.reward, FINISH);
    return effect
               ? DovizudivUpgradeDescriptionHelper::percentOf(effects.getTotalEffectPowerForInfo(next, FINISH, *effect))
               : next.viewLevel();
}

}  // namespace

const BuildingDO* DovizudivUpgradeDescriptionHelper::getRequirementInfo(
    const player::GlobalRequirementItem& requirement) {
    if (requirement.type != "building") {
        return nullptr;
    }
    const farm::EntityDOManager& entities = FarmGameConfig::instance().buildingInfo;
    // A tag needs the level to pick one building out of its series, whereas a name is enough by
    // itself, and the requirement's level is then ignored.
    return requirement.tag.empty() ? entities.getByName(requirement.name)
                                   : entities.getByTag(requirement.tag, requirement.level);
}

bool DovizudivUpgradeDescriptionHelper::isClearing(const BuildingDO& next) {
    return next.construct() || next.params.getParam("className") == "EmptySlot";
}

std::string DovizudivUpgradeDescriptionHelper::getLockDescription(const player::GlobalRequirementItem& requirement,
                                                                  std::string_view domain) {
    std::string key = "locked";
    T::Params params;
    if (const BuildingDO* const building = getRequirementInfo(requirement)) {
        params.push_back(T::text(building->title));
        // Clearing is tested first, so its text never mentions a level. Otherwise a building with
        // view level 3 gives "locked_wlvl" with its title and "3", while one with view level 1
        // gives plain "locked" with the title alone.
        if (isClearing(*building)) {
            key += "_clear";
        } else if (building->viewLevel() >= 2) {
            params.push_back(std::to_string(building->viewLevel()));
            key += "_wlvl";
        }
    } else if (requirement.type == player::GlobalRequirementItem::QUEST) {
        key += "_quest";
        // For an unknown task the text is still "locked_quest", but without a parameter.
        if (const auto task = player::GameConfig::instance().tasks.getByName(requirement.name)) {
            params.push_back(getTaskTile(*task));
        }
    }
    return T::domainText(domain, key, params);
}

std::string DovizudivUpgradeDescriptionHelper::getUpgradeLockReason(const BuildingDO& next) {
    const int farmLevel = player::RewardManager::getInstance().checkRewardRequirementCount(
        next.reward, farm::FarmAction::CREATE, "farmLevel");
    // The farm's level hides the other reasons: while it is reported, the requirements are not
    // even checked.
    if (farmLevel > 0) {
        return T::domainText("upgradeTab", "locked_farmLevel", {{std::to_string(farmLevel)}});
    }
    const auto* const unmet = player::GlobalChecker::instance().reasonLock(next.requirements);
    return unmet ? getLockDescription(*unmet, "upgradeTab") : "";
}

std::string DovizudivUpgradeDescriptionHelper::getTaskTile(const player::TaskData& task) {
    T::Params params;
    // A goal without words is skipped, not replaced by a blank, so the parameters after it move up
    // one place.
    for (const player::TaskDataGoal& goal : task.goal) {
        if (std::optional<std::string> words = describeGoal(goal)) {
            params.push_back(std::move(*words));
        }
    }
    return T::text(task.title, params);
}

std::string DovizudivUpgradeDescriptionHelper::getTaskIcon(const player::TaskData& task) {
    const bool isOfReward = !ui::IRewardsIconHelper::getInstance().getIcon(task.icon, true).empty();
    return assets::DovizudivCoreLoader::getTaskIcon(task.icon, isOfReward);
}

std::string DovizudivUpgradeDescriptionHelper::getUpgradeDescription(const BuildingDO& info,
                                                                     bool allowInfoDescription) {
    const BuildingDO* const next = info.upgradeDO;
    // The ids are tried in order: "upTabDesc", then the next level's description if the caller
    // allows it, then the general text. The last one also serves a building with no next level,
    // for which `upgradeDO` is null.
    std::string key = next ? farm::textOf(next->params.getParam("upTabDesc")) : "";
    if (next && key.empty() && allowInfoDescription) {
        key = next->description;
    }
    if (!next || !T::existsId(key)) {
        return T::domainText("upgradeTab", "upgrade_descrition");
    }
    return T::text(key, {{std::to_string(upgradeGain(info, *next))}});
}

int DovizudivUpgradeDescriptionHelper::percentOf(float share) {
    // The small addition makes up for what a float loses: 0.57 is held as about 0.56999999, which
    // times 100 is 56.9999993 and would be floored to 56. With 0.0001 added it passes 57 and gives
    // 57, while 0.579 still gives 57.
    return toInt(std::floor(100.0 * share + 1e-4));
}

}  // namespace game::dialogs
