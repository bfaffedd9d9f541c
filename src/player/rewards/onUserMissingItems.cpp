/*
 * Picks the dialog for costs that the player can't pay. The recorded costs are checked again
 * first; then either one item gets a dialog of its own, or the whole record goes to the dialog
 * that lists resources. All of these dialogs but the one for coins are requested on top.
 */
#include "player/rewards/onUserMissingItems.h"

#include <algorithm>

#include "player/M3Repository.h"
#include "player/dialogs/missingItemDialogs.h"
#include "player/dialogs/openDialog.h"
#include "player/rewards/FarmRewardItemCheckersFactory.h"
#include "player/rewards/Reward.h"

namespace game::player {

namespace {

// The first matching name decides. An item that fits no branch opens nothing.
void onUserMissingItem(const RewardItem& item) {
    constexpr shell::DialogRequestOptions onTop{.top = true};
    const std::string& name = item.itemName;
    if (name == "water" || name == "rune") {
        openDialog(name == "water" ? LACKS_WATER_DIALOG : NO_RUNES_DIALOG, make<RewardItemDialogParams>(item), onTop);
    } else if (name == RewardNames::COINS) {
        M3Repository::getInstance().showCoinsDialog({}, /*lacksCoins=*/true);
    } else if (name == RewardNames::FARM_MONEY) {
        openDialog(LACKS_MONEY_DIALOG, nullptr, onTop);
    } else if (name == RewardNames::FARM_STARS) {
        openDialog(LACKS_STARS_DIALOG, nullptr, onTop);
    } else if (name == RewardNames::FARM_LEVEL) {
        // The cost is negative, so q = -12 asks for level 12.
        openDialog(LACKS_FARM_LEVEL_DIALOG, make<FarmLevelDialogParams>(-item.q), onTop);
    } else if (name == RewardNames::INVENTORY_SIZE) {
        openDialog(FULL_STORAGE_DIALOG, nullptr, onTop);
    } else if (FarmRewardItemCheckersFactory::isCollectionItemField(name)) {
        openDialog(LOOTBOX_SHOP_DIALOG, nullptr, onTop);
    }
}

}  // namespace

void onUserMissingItems(const Ref<RewardRequirementCheckParams>& checkParams, int multiplier) {
    // The check also updates the shortfalls inside checkParams, which the list dialog below
    // receives. Skipping it would leave them at the multiplier of an earlier check.
    const std::vector<RewardItem> missing = checkParams->check(multiplier);
    // The rune is named apart so that it is picked even if it counts as a farm resource.
    const auto single = std::ranges::find_if(missing, [](const RewardItem& item) {
        return item.itemName == "rune" || !FarmRewardItemCheckersFactory::isResourceField(item.itemName);
    });
    if (single != missing.end() && !checkParams->forceMultiRequirementsWindow) {
        onUserMissingItem(*single);
    } else {
        const bool lacksOnlyWater = missing.size() == 1 && missing.front().itemName == "water";
        // A description set by the caller wins. The one filled in here stays in checkParams
        // afterwards, since clear() doesn't reset it.
        if (lacksOnlyWater && checkParams->noResDialogDescription.empty()) {
            checkParams->noResDialogDescription = "metagameNoWaterDialog_description";  // the well gives it for nothing
        }
        openDialog(NO_RESOURCES_DIALOG, make<RewardManyItemsDialogParams>(checkParams),
                   {.top = true, .force = checkParams->showDialogForce});
    }
}

}  // namespace game::player
