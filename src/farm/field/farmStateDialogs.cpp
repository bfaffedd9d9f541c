#include "farm/field/farmStateDialogs.h"

#include "player/M3Repository.h"
#include "player/dialogs/ConnectDialog.h"
#include "player/dialogs/openDialog.h"

namespace game::farm {

void showFarmCoinsShop(player::ShopCoinsWindowParams::CloseCallback onClose) {
    const auto retry =
        Delegate<void()>::closure(&player::M3Repository::getInstance(), [onClose] { showFarmCoinsShop(onClose); });
    if (!player::ConnectDialog::showIfOffline(retry, "shop_needs_connection")) {
        const auto params = onClose ? make<player::ShopCoinsWindowParams>(std::move(onClose)) : nullptr;
        player::openDialog(FARM_COINS_DIALOG, params, {.top = true});
    }
}

}  // namespace game::farm
