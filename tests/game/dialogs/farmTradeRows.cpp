/*
 * Describes the market, factory, cowshed and lootbox dialogs and the one for found items as table
 * rows. Producing buildings are made from the config without a field, with as many running
 * contracts as the row asks for. The market and the cowshed need more, so their prepare steps give
 * the player buildings, art or feed and, for the market, start its manager. These steps check what
 * is already there in several places, because more than one row may prepare the same player.
 */
#include "assets/DovizudivCoreLoader.h"
#include "dialogs/farm/lootboxes/DovizudivLootboxInfoDialog.h"
#include "farm/field/buildings/DiderCowshed.h"
#include "farm/field/farmStateDialogs.h"
#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/market/MarketManager.h"
#include "farm/model/user/FarmUser.h"
#include "platform/context/AppContext.h"
#include "player/billing/BillingItemManager.h"
#include "player/dialogs/missingItemDialogs.h"
#include "player/time/TimeUtil.h"
#include "tests/game/dialogs/DialogRow.h"
#include "tests/game/dialogs/preparePlayer.h"

namespace game::test {
namespace {

const farm::EntityDOManager& farmEntities() {
    return farm::FarmGameConfig::instance().buildingInfo;
}

/// Gives the player the first level of these buildings, without a field.
void ownBuildings(std::initializer_list<const char*> tags) {
    for (const char* const tag : tags) {
        const farm::BuildingDO& info = *farmEntities().getByTag(tag, 1);
        // The id grows with the number of buildings owned: with three it is 903, and after that
        // one is added the next is 904. This keeps the ids in one loop apart.
        const std::string id = std::to_string(900 + farm::FarmUser::instance().entities().size());
        // A building the player has already is left alone, so the market rows can both run this
        // step.
        if (!farm::FarmUser::instance().getFarmBuildingByName(info.name)) {
            farm::FarmUser::instance().parseEntities(Value::list({Value::map({{"id", id}, {"tName", info.name}})}),
                                                     true);
        }
    }
}

/// Unlocks some recipes.
void growTheFarm(EmptyGame& /*game*/) {
    farm::FarmUser::instance().consoleChange(6, 0);
}

/// The market runs without the farm's state until the game ends.
void runMarket(EmptyGame& game) {
    // The level is raised and the buildings are given before the manager is created, so it starts
    // with both in place. getOrAdd reuses a manager from an earlier row, and the half second lets
    // the game run before the dialog opens.
    growTheFarm(game);
    ownBuildings({"market", "board"});
    context::AppContext::getOrAdd<farm::MarketManager>();
    game.player().seconds(0.5);
}

void keepAnimals(EmptyGame& game) {
    ownBuildings({"animal1_hen", "animal2_cow", "animal3_sheep"});
    loadArt(game, "metaCommon", [] { assets::DovizudivCoreLoader::instance().loadMetagameData(); });
    // Hen feed stands for both kinds: a player who has some is given neither again.
    if (!farm::FarmUser::instance().inventory().hasItemName("hen_feed")) {
        giveItems(game, {"hen_feed", "cow_feed"}, 4);
    }
}

// The template argument is the building class the dialog works with, FactoryBase or DiderCowshed,
// and the tag must name a matching building in the config.
template <class Building>
Ref<farm::FactoryDialogParams> sampleProducer(std::string_view tag, int contracts) {
    const auto record = make<farm::FarmBuilding>(*farmEntities().getByTag(tag, 1));
    record->params.slotsCount = 3;
    // Contracts end ten minutes apart: two of them finish 600 and 1200 seconds from now. With 0
    // the loop is skipped, which gives the "idle" variant; with more, the building needs at least
    // one contract in the config, as front() is used unchecked.
    for (int i = 1; i <= contracts; ++i) {
        record->params.contracts.emplace_back(
            Value::map({{"contract", record->info->contracts.front()->name},
                        {"endTime", player::TimeUtil::instance().serverTimeSeconds() + 600 * i}}));
    }
    const auto building = make<Building>(record);
    building->tick();
    return make<farm::FactoryDialogParams>(building);
}

Ref<farm::ItemsFoundDialogParams> sampleFinds() {
    // Takes the last collection item of the config, so no item name is fixed here, but the config
    // must hold at least one.
    const auto items = farmEntities().getAllWithType(farm::EntityType::TYPE_COLLECTION_ITEM);
    return make<farm::ItemsFoundDialogParams>(Value::map({{items.back()->name, 2}, {"linen_shirt", 1}, {"wheat", 5}}));
}

const DialogRows FARM_TRADE_ROWS{
    {.sample = {farm::MARKET_DIALOG}, .prepare = runMarket},
    {.sample = {farm::MARKET_SELL_DIALOG}, .prepare = runMarket},
    {.sample = {farm::FACTORY_DIALOG, [] { return sampleProducer<farm::FactoryBase>("kitchen", 2); }},
     .prepare = growTheFarm},
    {.sample = {farm::FACTORY_DIALOG, [] { return sampleProducer<farm::FactoryBase>("windmill", 0); }},
     .variant = "idle",
     .prepare = growTheFarm},
    {.sample = {farm::COWSHED_DIALOG, [] { return sampleProducer<farm::DiderCowshed>("cowshed", 0); }},
     .prepare = keepAnimals},
    {.sample = {player::LOOTBOX_SHOP_DIALOG}},
    {.sample = {player::CLOTHES_LOOTBOX_SHOP_DIALOG}},
    {.sample = {dialogs::LOOTBOX_INFO_DIALOG,
                [] {
                    return make<dialogs::LootboxInfoDialogParams>(
                        player::BillingItemManager::getInstance().getItemById("lootbox_cosmetic_big"));
                }}},
    {.sample = {farm::LOOTBOX_REWARD_DIALOG,
                [] { return make<farm::RewardDialogParams>(player::RewardResults{{"farmMoney", 100}}); }},
     .closeButton = ""},
    {.sample = {farm::ITEMS_FOUND_DIALOG, sampleFinds}},
};

}  // namespace
}  // namespace game::test
