/*
 * Binds farm dialogs to their keys on the given manager. The rows start with notices about
 * something the player lacks, go on to buildings and storage, then to offline and sync, and end
 * with farm levels and rewards. The dialog classes are found through the using directive, while
 * each key carries the namespace that declares it.
 */
#include "dialogs/farm/buildings/DovizudivBuildBoostDialog.h"
#include "dialogs/farm/buildings/DovizudivBuildBuyDialog.h"
#include "dialogs/farm/buildings/DovizudivWellDialog.h"
#include "dialogs/farm/lacks/DovizudivHintStarsDialog.h"
#include "dialogs/farm/lacks/DovizudivNoResourcesDialog.h"
#include "dialogs/farm/lacks/lackDialogs.h"
#include "dialogs/farm/levels/farmLevelDialogs.h"
#include "dialogs/farm/rewards/DovizudivRewardDialog.h"
#include "dialogs/farm/shop/DovizudivShopFarmMoneyDialog.h"
#include "dialogs/farm/storage/DovizudivFullStorageDialog.h"
#include "dialogs/farm/storage/DovizudivStorageDialog.h"
#include "dialogs/farm/sync/syncDialogs.h"
#include "farm/field/farmStateDialogs.h"
#include "game/dialogs/registerDialogs.h"
#include "player/dialogs/missingItemDialogs.h"

namespace game::app {

void registerFarmDialogs(ui::DialogManager& manager) {
    using namespace dialogs;
    // The keys of this group come from two namespaces: some from player, such as
    // LACKS_MONEY_DIALOG, and some from farm, such as HINT_STARS_DIALOG.
    manager.registerDialog<DovizudivLacksFarmLevelDialog>(player::LACKS_FARM_LEVEL_DIALOG);
    manager.registerDialog<DovizudivLacksBuildingDialog>(farm::LACKS_BUILDING_DIALOG);
    manager.registerDialog<DovizudivTaskRequiredDialog>(farm::TASK_REQUIRED_DIALOG);
    manager.registerDialog<DovizudivLacksFarmStarsDialog>(player::LACKS_STARS_DIALOG);
    manager.registerDialog<DovizudivLacksMoneyDialog>(player::LACKS_MONEY_DIALOG);
    manager.registerDialog<DovizudivLacksWaterDialog>(player::LACKS_WATER_DIALOG);
    manager.registerDialog<DovizudivNoResourcesDialog>(player::NO_RESOURCES_DIALOG);
    manager.registerDialog<DovizudivNoRunesDialog>(player::NO_RUNES_DIALOG);
    manager.registerDialog<DovizudivHintStarsDialog>(farm::HINT_STARS_DIALOG);
    // The shop for farm money is listed with the shortages, and its key speaks of coins.
    manager.registerDialog<DovizudivShopFarmMoneyDialog>(farm::FARM_COINS_DIALOG);

    manager.registerDialog<DovizudivBuildBuyDialog>(farm::BUILD_BUY_DIALOG);
    manager.registerDialog<DovizudivBuildBoostDialog>(farm::BUILD_BOOST_DIALOG);
    // DovizudivBoostContractDialog has no include of its own name; it arrives through one of the
    // headers above.
    manager.registerDialog<DovizudivBoostContractDialog>(farm::BOOST_CONTRACT_DIALOG);
    manager.registerDialog<DovizudivWellDialog>(farm::WELL_DIALOG);
    manager.registerDialog<DovizudivStorageDialog>(farm::STORAGE_DIALOG);
    // The full storage notice has a player key, unlike its neighbours in this group, whose keys
    // are in farm.
    manager.registerDialog<DovizudivFullStorageDialog>(player::FULL_STORAGE_DIALOG);

    manager.registerDialog<DovizudivMetaOfflineDialog>(farm::META_OFFLINE_DIALOG);
    manager.registerDialog<DovizudivMetaSyncDialog>(farm::META_SYNC_DIALOG);

    manager.registerDialog<DovizudivFarmLevelDialog>(farm::FARM_LEVEL_DIALOG);
    manager.registerDialog<DovizudivFarmLevelUpDialog>(farm::FARM_LEVEL_UP_DIALOG);
    manager.registerDialog<DovizudivFarmLevelRewardDialog>(farm::FARM_LEVEL_REWARD_DIALOG);
    // Key and class differ in name: META_REWARD_DIALOG leads to DovizudivRewardDialog.
    manager.registerDialog<DovizudivRewardDialog>(farm::META_REWARD_DIALOG);
}

}  // namespace game::app
