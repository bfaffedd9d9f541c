/*
 * Lists the dialogs for buying coins and lives, and those that report how a purchase ended. The
 * coin shop appears in three states, which its variants name: plain, with a promotion and with a
 * sale. The preparing steps open the store and then add the promotion or the sale on top, while
 * one row of the life shop leaves the store unopened.
 */
#include "player/billing/BillingAction.h"
#include "player/billing/BillingItemManager.h"
#include "player/dialogs/BuyLifesWindowParams.h"
#include "player/dialogs/PurchaseSuccessWindowParams.h"
#include "player/dialogs/ShopCoinsWindowParams.h"
#include "player/user/User.h"
#include "shell/Repository.h"
#include "shell/config/PlatformInfo.h"
#include "tests/game/dialogs/DialogRow.h"

namespace game::test {
namespace {

// Serves the dialogs of both a successful and a failed purchase. The item is looked up on each
// call, not when the table is filled.
Ref<player::PurchaseSuccessWindowParams> samplePurchase() {
    return make<player::PurchaseSuccessWindowParams>(
        player::BillingItemManager::getInstance().getItemById("c_coins_3"));
}

/// The panel shows the coins from before the purchase while they fly.
void ownThePurchase(EmptyGame& /*game*/) {
    // The update names the coins alone, nested under the currency as in the user's data.
    player::User::instance().updateData(Value::map({{"currency", Value::map({{"coins", 2300}})}}));
}

void offerThePromotion(EmptyGame& game) {
    game.openStore();
    // The promotion is a flag on the social user, not an action of the store.
    shell::Repository::getInstance()->socialUser.isEligiblePromo = true;
}

void offerTheSale(EmptyGame& game) {
    game.openStore();
    // This sale is parsed without an "expires" field, so it is given no end.
    player::User::instance().billingAction()->parse(
        Value::map({{"actionId", 1}, {"itemId", "sale_pack"}, {"actionType", "Universal"}}));
}

// Rows without a variant show the usual state of their dialog.
const DialogRows SHOP_ROWS{
    {.sample = {player::SHOP_COIN_DIALOG},
     .closeButton = "TopRightBlock.ButtonClose",
     .closesOnBack = true,
     .prepare = &EmptyGame::openStore},
    {.sample = {player::SHOP_COIN_DIALOG},
     .variant = "promotion",
     .closeButton = "TopRightBlock.ButtonClose",
     .closesOnBack = true,
     .prepare = offerThePromotion},
    {.sample = {player::SHOP_COIN_DIALOG},
     .variant = "sale",
     .closeButton = "TopRightBlock.ButtonClose",
     .closesOnBack = true,
     .prepare = offerTheSale},
    {.sample = {player::SHOP_COIN_VIDEO_DIALOG},
     .closeButton = "TopRightBlock.ButtonClose",
     .closesOnBack = true,
     .prepare = &EmptyGame::openStore},
    {.sample = {player::AD_NOT_AVAILABLE_DIALOG}, .closeButton = "PopupCanvas.ButtonUpdate"},
    {.sample = {player::PURCHASE_SUCCESS_DIALOG, samplePurchase},
     .closeButton = "",
     .closesByItself = true,
     .closesWhenTurned = true,
     .prepare = ownThePurchase},
    {.sample = {player::PURCHASE_FAILED_DIALOG, samplePurchase}},
    {.sample = {player::SHOP_LIFE_DIALOG}, .closesOnBack = true, .prepare = &EmptyGame::openStore},
    {.sample = {player::SHOP_LIFE_DIALOG}, .variant = "withoutStore", .closesOnBack = true},
    {.sample = {player::PURCHASE_LIFE_SUCCESS_DIALOG},
     .closeButton = "",
     .closesByItself = true,
     .closesWhenTurned = true},
    {.sample = {player::PURCHASE_LIFE_FAILED_DIALOG}},
};

}  // namespace
}  // namespace game::test
