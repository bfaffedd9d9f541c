#include "farm/field/farmStateDialogs.h"
#include "player/config/GameConfig.h"
#include "player/dialogs/missingItemDialogs.h"
#include "tests/game/dialogs/DialogRow.h"

namespace game::test {
namespace {

Ref<farm::MetagameNoBuildingDialogParams> sampleBuildingLock() {
    player::GlobalRequirementItem requirement;
    requirement.type = "building";
    requirement.tag = "main_house";
    requirement.level = 3;
    return make<farm::MetagameNoBuildingDialogParams>(requirement);
}

Ref<farm::MetagameNoBuildingDialogParams> sampleTaskLock() {
    player::GlobalRequirementItem requirement;
    requirement.type = player::GlobalRequirementItem::QUEST;
    requirement.name = player::GameConfig::instance().tasks.taskArray().at(2)->name;
    return make<farm::MetagameNoBuildingDialogParams>(requirement);
}

Ref<player::RewardItemDialogParams> sampleCost(std::string item, int count) {
    player::RewardItem cost;
    cost.itemName = std::move(item);
    cost.q = -count;
    return make<player::RewardItemDialogParams>(cost);
}

Ref<farm::RewardDialogParams> sampleFarmRewards() {
    return make<farm::RewardDialogParams>(
        player::RewardResults{{"wheat", 5}, {"farmMoney", 120}, {"coins", 20}, {"xp", 15}});
}

const DialogRows FARM_ROWS{
    {.sample = {player::LACKS_FARM_LEVEL_DIALOG, [] { return make<player::FarmLevelDialogParams>(7); }}},
    {.sample = {farm::LACKS_BUILDING_DIALOG, sampleBuildingLock}},
    {.sample = {farm::TASK_REQUIRED_DIALOG, sampleTaskLock}},
    {.sample = {player::LACKS_STARS_DIALOG}},
    {.sample = {player::LACKS_MONEY_DIALOG}},
    {.sample = {player::LACKS_WATER_DIALOG, [] { return sampleCost("water", 3); }}},
    {.sample = {farm::META_REWARD_DIALOG, sampleFarmRewards}, .closeButton = "metaReward", .secondsToSettle = 1.3},
};

}  // namespace
}  // namespace game::test
