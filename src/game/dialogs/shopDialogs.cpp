/*
 * Binds the shop dialogs to their keys: coins, lives, unavailable ads and the outcome of a
 * purchase.
 */
#include "dialogs/shop/BuyLifeDialog.h"
#include "dialogs/shop/PopupAdNotAvaliable.h"
#include "dialogs/shop/PurchaseFailedDialog.h"
#include "dialogs/shop/PurchaseLifeSuccessDialog.h"
#include "dialogs/shop/PurchaseSuccessDialog.h"
#include "dialogs/shop/ShopCoinsDialog.h"
#include "game/dialogs/registerDialogs.h"
#include "player/dialogs/PurchaseSuccessWindowParams.h"

namespace game::app {

void registerShopDialogs(ui::DialogManager& manager) {
    manager.registerDialog<dialogs::ShopCoinsDialog>(player::SHOP_COIN_DIALOG);
    // ShopCoinsVideoDialog, like PurchaseLifeFailedDialog below, has no include of its own name
    // and comes in through one of the headers above.
    manager.registerDialog<dialogs::ShopCoinsVideoDialog>(player::SHOP_COIN_VIDEO_DIALOG);
    manager.registerDialog<dialogs::PopupAdNotAvaliable>(player::AD_NOT_AVAILABLE_DIALOG);
    manager.registerDialog<dialogs::PurchaseSuccessDialog>(player::PURCHASE_SUCCESS_DIALOG);
    manager.registerDialog<dialogs::PurchaseFailedDialog>(player::PURCHASE_FAILED_DIALOG);
    manager.registerDialog<dialogs::BuyLifeDialog>(player::SHOP_LIFE_DIALOG);
    // Buying a life has its own success and failure dialogs, separate from the plain purchase pair
    // above.
    manager.registerDialog<dialogs::PurchaseLifeSuccessDialog>(player::PURCHASE_LIFE_SUCCESS_DIALOG);
    manager.registerDialog<dialogs::PurchaseLifeFailedDialog>(player::PURCHASE_LIFE_FAILED_DIALOG);
}

}  // namespace game::app
