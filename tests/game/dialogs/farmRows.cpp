/*
 * Describes the dialogs about farm buildings, missing resources, storage, levels and rewards as
 * table rows. The sample functions assemble requirements, costs, buildings and presents from the
 * farm config, mostly without a field or a server. Where a dialog reads the player's own state, a
 * prepare step first gives items, opens the store, raises the level or plays sounds. Times are
 * counted from server time where something has to be still running, and are fixed numbers in the
 * comparison of two farms.
 */
#include "farm/field/farmStateDialogs.h"
#include "farm/field/objects/FactoryBase.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "player/config/GameConfig.h"
#include "player/dialogs/missingItemDialogs.h"
#include "player/rewards/RewardManager.h"
#include "player/time/TimeUtil.h"
#include "services/sound/SoundManager.h"
#include "tests/game/dialogs/DialogRow.h"
#include "tests/game/dialogs/preparePlayer.h"

namespace game::test {
namespace {

// The building is named by tag and level, so this asks for main_house at level 3. sampleTaskLock
// fills the same structure for a task, which goes by name instead.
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
    // Takes the third task of the config, whatever it is called, so renaming tasks does no harm
    // here. The config must hold at least three.
    requirement.name = player::GameConfig::instance().tasks.taskArray().at(2)->name;
    return make<farm::MetagameNoBuildingDialogParams>(requirement);
}

Ref<player::RewardItemDialogParams> sampleCost(std::string item, int count) {
    player::RewardItem cost;
    cost.itemName = std::move(item);
    // A cost is a reward with a negative amount, so callers pass a positive count:
    // sampleCost("rune", 8) yields -8 runes.
    cost.q = -count;
    return make<player::RewardItemDialogParams>(cost);
}

Ref<farm::RewardDialogParams> sampleFarmRewards() {
    return make<farm::RewardDialogParams>(
        player::RewardResults{{"wheat", 5}, {"farmMoney", 120}, {"coins", 20}, {"xp", 15}});
}

// Asks for 12 each of three goods and pairs every one with the checker for its own name.
// sampleCost is used only to build the item, and its dialog parameters are dropped.
Ref<player::RewardManyItemsDialogParams> sampleMissingGoods() {
    const auto check = make<player::RewardRequirementCheckParams>();
    for (const char* const name : {"wheat", "flour", "apple"}) {
        check->addRequiredItem(sampleCost(name, 12)->item,
                               player::RewardManager::getInstance().getRewardItemChecker(name));
    }
    return make<player::RewardManyItemsDialogParams>(check);
}

/// A building that stands on no field, with ten minutes left of its upgrade and of a contract.
Ref<farm::FactoryBase> sampleBuilding(std::string_view tag, int level) {
    // The upgrade and the contract share this one moment, 600 seconds ahead, so both show the same
    // time left.
    const int endTime = toInt(player::TimeUtil::instance().serverTimeSeconds()) + 600;
    const auto record = make<farm::FarmBuilding>(*farm::FarmGameConfig::instance().buildingInfo.getByTag(tag, level));
    // The upgrade is read from the config of the same tag and level as the building, so a sample
    // of main_house at level 2 shows the upgrade that level 2 offers.
    record->upgradeInfo = record->info->upgradeDO;
    record->endTime = endTime;
    // Not every building has contracts, and front() on an empty list is undefined behaviour, so
    // such a building goes without one.
    if (!record->info->contracts.empty()) {
        record->params.contracts.emplace_back(
            Value::map({{"contract", record->info->contracts.front()->name}, {"endTime", endTime}}));
    }
    const auto building = make<farm::FactoryBase>(record);
    // No field drives this building, so it is ticked by hand. The record must be complete by now,
    // or this single tick would miss the upgrade and the contract.
    building->tick();
    return building;
}

Ref<farm::MetagameBuildingDialogParams> sampleHouse() {
    return make<farm::MetagameBuildingDialogParams>(sampleBuilding("main_house", 2));
}

// The two farms disagree on purpose: the one on this device has the later login, 399'700 against
// 200'000, but the cloud is further along, with level 6 against 2 and 900 xp against 60. All
// values are fixed, so the dialog gets the same input on every run.
Ref<farm::DovizudivMetaSyncDialogParams> sampleTwoFarms() {
    const auto farms = make<farm::DovizudivMetaSyncDialogParams>();
    farms->serverTime = 400'000'000;
    farms->progressThis =
        Value::map({{"xp", 60}, {"farmLevel", 2}, {"farmMoney", 140}, {"farmStars", 3}, {"lastLogin", 399'700}});
    farms->progressCloud =
        Value::map({{"xp", 900}, {"farmLevel", 6}, {"farmMoney", 2350}, {"farmStars", 12}, {"lastLogin", 200'000}});
    return farms;
}

/// One of the three presents of level 6.
Ref<farm::DovizudivFarmLevelRewardDialogParam> samplePresent(size_t index) {
    const farm::FarmLevelDO& level = farm::FarmGameConfig::instance().farmLevels.getLevelData(6);
    // The range from 0 to the level's full xp takes in all presents of the level, and index then
    // picks one, counted from 0. The rows below use 2 and 1.
    const Ref<farm::FarmLevelRewardData> present =
        farm::FarmLevelDOManager::getRewardsBetween(level, 0, level.xp).at(index);
    // The drop is promised from the present's own reward data and has to be set before the dialog
    // gets the present.
    present->drop = player::RewardManager::getPromise(present->rewardData, player::RewardAction::FINISH);
    return make<farm::DovizudivFarmLevelRewardDialogParam>(present);
}

void reachTheHighestLevel(EmptyGame& /*game*/) {
    // Passes one less than the highest level's number, for example 29 if the config ends at 30.
    // The number is read from the config, so adding levels needs no change here.
    farm::FarmUser::instance().consoleChange(farm::FarmGameConfig::instance().farmLevels.maxLevel().level - 1, 0);
}

/// A sound that is played for the first time leaves a delayed call behind, which unloads it minutes later.
void playRewardSounds(EmptyGame& /*game*/) {
    // Playing the sounds in the prepare step moves their first play, and the delayed call it
    // leaves, ahead of the dialog. A sound that a reward dialog newly uses belongs in this list
    // too.
    for (const char* const id : {"new_level", "firework", "add_resource", "add_experience", "coin_fly", "life_collect",
                                 "buy_booster", "harvest", "life_click_fly", "buy_gold"}) {
        services::SoundManager::getInstance()->playSound(id);
    }
}

// Prepare steps may be plain functions, lambdas or a member function such as openStore, as each
// can be called with the game. The two present rows share a dialog but end on different buttons,
// ButtonGo for index 2 and ButtonClose for index 1, so index and button have to change together.
const DialogRows FARM_ROWS{
    {.sample = {player::NO_RESOURCES_DIALOG, sampleMissingGoods}},
    {.sample = {player::NO_RUNES_DIALOG, [] { return sampleCost("rune", 8); }}},
    {.sample = {farm::HINT_STARS_DIALOG}, .closeButton = "TopRightBlock.ButtonClose"},
    {.sample = {farm::FARM_COINS_DIALOG},
     .closeButton = "TopRightBlock.ButtonClose",
     .closesOnBack = true,
     .prepare = &EmptyGame::openStore},
    {.sample = {farm::BUILD_BUY_DIALOG, sampleHouse}},
    {.sample = {farm::BUILD_BOOST_DIALOG, sampleHouse}},
    {.sample = {farm::BOOST_CONTRACT_DIALOG,
                [] { return make<farm::MetagameBoostDialogParams>(sampleBuilding("windmill", 1), 0); }},
     .prepare = [](EmptyGame& game) { giveItems(game, {"contract_booster_4_hours"}, 2); }},
    {.sample = {farm::WELL_DIALOG, [] { return make<farm::MetagameBuildingDialogParams>(sampleBuilding("well", 2)); }}},
    {.sample = {farm::STORAGE_DIALOG},
     .prepare =
         [](EmptyGame& game) {
             // Wheat stands for the whole set: a player who has some gets none of the six goods,
             // so a repeated run doesn't pile them up.
             if (!farm::FarmUser::instance().inventory().hasItemName("wheat")) {
                 giveItems(game, {"wheat", "flour", "bread", "apple", "egg", "carrot"}, 3);
             }
         }},
    {.sample = {player::FULL_STORAGE_DIALOG},
     .prepare =
         [](EmptyGame& game) {
             // A player who already owns wheat keeps that amount, however small, and the 30 are
             // given only to one who has none.
             if (!farm::FarmUser::instance().inventory().hasItemName("wheat")) {
                 giveItems(game, {"wheat"}, 30);
             }
         }},
    {.sample = {farm::META_OFFLINE_DIALOG}, .closeButton = "PopupCanvas.ButtonUpdate"},
    {.sample = {farm::META_SYNC_DIALOG, sampleTwoFarms}, .closeButton = "BlockSync_2.ButtonSync"},
    {.sample = {farm::FARM_LEVEL_DIALOG}},
    {.sample = {farm::FARM_LEVEL_DIALOG}, .variant = "highest", .prepare = reachTheHighestLevel},
    {.sample = {farm::FARM_LEVEL_UP_DIALOG,
                [] { return make<farm::DovizudivFarmLevelUpDialogParam>(6, nullptr, true); }},
     .closeButton = "MetaFarmLevelUp"},
    {.sample = {farm::FARM_LEVEL_REWARD_DIALOG, [] { return samplePresent(2); }},
     .closeButton = "PopupCanvas.ButtonGo",
     .secondsToSettle = 1.3,
     .prepare = playRewardSounds},
    {.sample = {farm::FARM_LEVEL_REWARD_DIALOG, [] { return samplePresent(1); }},
     .variant = "onTheWay",
     .closeButton = "TopRightBlock.ButtonClose",
     .secondsToSettle = 2,
     .prepare = playRewardSounds},
    {.sample = {player::LACKS_FARM_LEVEL_DIALOG, [] { return make<player::FarmLevelDialogParams>(7); }}},
    {.sample = {farm::LACKS_BUILDING_DIALOG, sampleBuildingLock}},
    {.sample = {farm::TASK_REQUIRED_DIALOG, sampleTaskLock}},
    {.sample = {player::LACKS_STARS_DIALOG}},
    {.sample = {player::LACKS_MONEY_DIALOG}},
    {.sample = {player::LACKS_WATER_DIALOG, [] { return sampleCost("water", 3); }}},
    {.sample = {farm::META_REWARD_DIALOG, sampleFarmRewards},
     .closeButton = "metaReward",
     .secondsToSettle = 1.3,
     .prepare = playRewardSounds},
};

}  // namespace
}  // namespace game::test
