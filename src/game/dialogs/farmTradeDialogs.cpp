/*
 * Binds the dialogs for the market, production and lootboxes to their keys on the given manager.
 */
#include "dialogs/farm/lootboxes/DovizudivItemsFoundDialog.h"
#include "dialogs/farm/lootboxes/DovizudivLootboxInfoDialog.h"
#include "dialogs/farm/lootboxes/DovizudivLootboxRewardDialog.h"
#include "dialogs/farm/lootboxes/DovizudivLootboxShopDialog.h"
#include "dialogs/farm/market/DovizudivMarketDialog.h"
#include "dialogs/farm/market/DovizudivMarketSellDialog.h"
#include "dialogs/farm/production/DovizudivCowshedDialog.h"
#include "dialogs/farm/production/DovizudivFactoryDialog.h"
#include "farm/field/farmStateDialogs.h"
#include "game/dialogs/registerDialogs.h"
#include "player/dialogs/missingItemDialogs.h"

namespace game::app {

void registerFarmTradeDialogs(ui::DialogManager& manager) {
    using namespace dialogs;
    manager.registerDialog<DovizudivMarketDialog>(farm::MARKET_DIALOG);
    manager.registerDialog<DovizudivMarketSellDialog>(farm::MARKET_SELL_DIALOG);
    manager.registerDialog<DovizudivFactoryDialog>(farm::FACTORY_DIALOG);
    manager.registerDialog<DovizudivCowshedDialog>(farm::COWSHED_DIALOG);

    // The two lootbox shops are separate classes under separate keys.
    // DovizudivClothesLootboxShopDialog has no include of its own name, so one of the headers
    // above must supply it.
    manager.registerDialog<DovizudivLootboxShopDialog>(player::LOOTBOX_SHOP_DIALOG);
    manager.registerDialog<DovizudivClothesLootboxShopDialog>(player::CLOTHES_LOOTBOX_SHOP_DIALOG);
    // The only key here without a prefix: it is found by unqualified lookup, as the dialog classes
    // are.
    manager.registerDialog<DovizudivLootboxInfoDialog>(LOOTBOX_INFO_DIALOG);
    manager.registerDialog<DovizudivLootboxRewardDialog>(farm::LOOTBOX_REWARD_DIALOG);
    manager.registerDialog<DovizudivItemsFoundDialog>(farm::ITEMS_FOUND_DIALOG);
}

}  // namespace game::app
