/*
 * Describes the dialogs of the farm's main menu, its collections, its perks and the fountain's
 * effect as table rows. A row's prepare step puts tasks, clothes or effects into the player's
 * data, and its sample function then builds parameters from that data and from the farm config.
 * Several rows use the same dialog with and without the prepare step, to show an owned and a
 * locked state. The prepare step therefore has to run before the sample function.
 */
#include "dialogs/farm/collections/collectionKeys.h"
#include "farm/field/objects/BuildingBase.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "player/config/GameConfig.h"
#include "player/dialogs/rewardDialogs.h"
#include "player/tasks/TasksManager.h"
#include "player/time/TimeUtil.h"
#include "player/user/User.h"
#include "tests/game/dialogs/DialogRow.h"

namespace game::test {
namespace {

void startSomeFarmTasks(EmptyGame& game) {
    player::TasksManager& tasks = player::User::instance().tasks();
    for (const char* const name : {"grow_wheat", "build_house", "grow_carrots"}) {
        // A task that is already there is skipped, so running this step twice for one player
        // doesn't start it again.
        if (!tasks.getTask(name)) {
            tasks._debugCheatStart(*player::GameConfig::instance().tasks.getByName(name));
        }
    }
    // Starting a task may take effect later, so the step waits. It watches grow_carrots because
    // that is the last task in the list above.
    game.waitUntil("the tasks start", [&] { return tasks.getTask("grow_carrots") != nullptr; });
}

auto sampleTab(const char* tab) {
    return [tab] { return make<farm::MetagameMainDialogParams>(tab); };
}

// The config maps type and level to a name, and that name finds the player's own collection. The
// config needs a forest of the given level, as the result is used without a check.
Ref<farm::Collection> forestAt(int level) {
    const auto* const data = farm::FarmGameConfig::instance().listCollectionsData.getByTypeAndLevel("forest", level);
    return farm::FarmUser::instance().collection().getCollection(data->name);
}

Ref<farm::CollectionDialogParams> sampleCollection() {
    // The link is set through one lookup and the parameters below use another. The dialog sees the
    // second level only because both lookups lead to the same collection object.
    forestAt(1)->next = forestAt(2);
    return make<farm::CollectionDialogParams>(forestAt(1));
}

// The amount goes in negated, as a cost: sampleFind(1) asks for -1 antler, while sampleFind(0)
// asks for 0 and serves the "held" variant.
auto sampleFind(int needed) {
    return [needed] { return make<farm::CollectionDialogParams>(forestAt(1), player::RewardItem{"antler", -needed}); };
}

void ownSomeClothes(EmptyGame& /*game*/) {
    farm::FarmUser::instance().inventory().parse(Value::map({{"straw_hat", 1}}), false);
}

/// Gives the player three perks: one is ready, one recharges and one is passive. All others are locked.
void ownSomePerks(EmptyGame& /*game*/) {
    const auto perk = [](const char* name, int endTime) {
        return Value::map({{"name", name}, {"q", 1}, {"endTime", endTime}});
    };
    // The recharging perk ends 3725 seconds from now, which is 1 hour, 2 minutes and 5 seconds, so
    // hours, minutes and seconds are all above zero. The end is counted from server time, because
    // a fixed moment would soon lie in the past.
    const int soon = static_cast<int>(player::TimeUtil::instance().serverTimeSeconds()) + 3725;
    // An end time of 0 marks a perk that isn't recharging, so only perk_moves_2 gets a real one.
    farm::FarmUser::instance().effectsManager().parse(
        Value::list({perk("perk_paw_1", 0), perk("perk_moves_2", soon), perk("perk_harvest_1", 0)}));
}

// The perk's description comes from the config, while the player's own record is looked up by
// name. The "locked" row uses this same function without ownSomePerks, so the two rows differ only
// in what that lookup finds.
Ref<dialogs::EffectDialogParams> samplePerk() {
    const farm::FarmEffectDO& perk = *farm::FarmGameConfig::instance().farmEffects.getByName("perk_paw_1");
    return make<dialogs::EffectDialogParams>(farm::FarmUser::instance().effectsManager().findEffectByName(perk.name),
                                             perk, &forestAt(1)->collectionData);
}

/// The effect of the sample fountain.
void ownTheFountain(EmptyGame& /*game*/) {
    farm::FarmUser::instance().effectsManager().parse(
        Value::list({Value::map({{"name", "factory_speed"}, {"q", 1}, {"endTime", 0}})}));
}

// Builds the first level of the fountain straight from the config, without placing it on a field.
// Its effect isn't part of the building and comes from ownTheFountain, which the row names as its
// prepare step.
Ref<farm::MetagameBuildingDialogParams> sampleFountain() {
    const farm::BuildingDO& fountain = *farm::FarmGameConfig::instance().buildingInfo.getByTag("fountain", 1);
    return make<farm::MetagameBuildingDialogParams>(make<farm::BuildingBase>(make<farm::FarmBuilding>(fountain)));
}

constexpr const char* CORNER_CLOSE = "TopRightBlock.ButtonClose";

// "wardrobe" and "wardrobe_locked" open the same tab and differ only in whether ownSomeClothes has
// run. A new row for a dialog that is already listed needs a variant of its own to stay
// distinguishable.
const DialogRows FARM_MAIN_ROWS{
    {.sample = {farm::META_MAIN_DIALOG}, .prepare = startSomeFarmTasks},
    {.sample = {farm::META_MAIN_DIALOG, sampleTab("clothers")}, .variant = "wardrobe", .prepare = ownSomeClothes},
    {.sample = {farm::META_MAIN_DIALOG, sampleTab("clothers")}, .variant = "wardrobe_locked"},
    {.sample = {farm::META_MAIN_DIALOG, sampleTab("collections")}, .variant = "collections"},
    {.sample = {dialogs::COLLECTION_INFO_DIALOG, sampleCollection}, .closesOnBack = true},
    {.sample = {dialogs::COLLECTION_ITEM_DIALOG, sampleFind(1)}, .closesOnBack = true},
    {.sample = {dialogs::COLLECTION_ITEM_DIALOG, sampleFind(0)}, .variant = "held", .closesOnBack = true},
    {.sample = {dialogs::COLLECTION_UPGRADE_DIALOG, sampleCollection}, .closesOnBack = true},
    {.sample = {dialogs::COLLECTION_MAX_LEVEL_DIALOG, sampleCollection}, .closesOnBack = true},
    {.sample = {farm::COLLECTION_COMPLETED_DIALOG, sampleCollection}, .closeButton = CORNER_CLOSE},
    {.sample = {dialogs::HINT_RUNES_DIALOG}, .closeButton = CORNER_CLOSE},
    {.sample = {player::USE_PERK_DIALOG}, .closeButton = CORNER_CLOSE, .prepare = ownSomePerks},
    {.sample = {dialogs::PERK_INFO_DIALOG, samplePerk}, .closesOnBack = true, .prepare = ownSomePerks},
    {.sample = {dialogs::PERK_INFO_DIALOG, samplePerk}, .variant = "locked", .closesOnBack = true},
    {.sample = {farm::EFFECT_INFO_DIALOG, sampleFountain}, .prepare = ownTheFountain},
};

}  // namespace
}  // namespace game::test
