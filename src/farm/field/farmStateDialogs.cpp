/*
 * Tells whether an announcement is on the screen or waiting, and opens the shop for farm money.
 * The shop needs a connection: while offline, the player gets the connection dialog with a retry
 * that starts the same function over.
 */
#include "farm/field/farmStateDialogs.h"

#include <algorithm>

#include "player/M3Repository.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/openDialog.h"
#include "ui/dialogs/DialogManager.h"

namespace game::farm {

bool isAnnouncing() {
    const ui::DialogManager& dialogs = ui::DialogManager::getInstance();
    constexpr std::string_view IDS[] = {FARM_LEVEL_UP_DIALOG.id, FARM_LEVEL_REWARD_DIALOG.id, ITEMS_FOUND_DIALOG.id,
                                        COLLECTION_COMPLETED_DIALOG.id, LOOTBOX_REWARD_DIALOG.id};
    return std::ranges::any_of(IDS,
                               [&](std::string_view id) { return dialogs.getWindow(id) || dialogs.windowInQueue(id); });
}

void showFarmCoinsShop(player::ShopCoinsWindowParams::CloseCallback onClose) {
    // The retry keeps its own copy of the callback, so it has to be built before the move below
    // empties the original. A retry checks the connection again.
    const auto retry =
        Delegate<void()>::closure(&player::M3Repository::getInstance(), [onClose] { showFarmCoinsShop(onClose); });
    if (!player::ConnectDialog::showIfOffline(retry, "shop_needs_connection")) {
        // Without a callback the dialog gets null parameters.
        const auto params = onClose ? make<player::ShopCoinsWindowParams>(std::move(onClose)) : nullptr;
        player::openDialog(FARM_COINS_DIALOG, params, {.top = true});
    }
}

}  // namespace game::farm
