/*
 * Fills a dialog manager by handing it to each feature's registration function in turn; a feature
 * without a call here leaves its keys unregistered, and no key name occurs in two features' rows.
 */
#include "game/dialogs/registerDialogs.h"

namespace game::app {

void registerDialogs(ui::DialogManager& manager) {
    registerComixDialogs(manager);
    registerFarmDialogs(manager);
    registerEventDialogs(manager);
    registerFarmMainDialogs(manager);
    registerFarmTradeDialogs(manager);
    registerHudDialogs(manager);
    registerMapMenuDialogs(manager);
    registerSettingsDialogs(manager);
    registerLevelDialogs(manager);
    registerMapDialogs(manager);
    registerOfferDialogs(manager);
    registerShopDialogs(manager);
    registerSpeechDialogs(manager);
    registerSystemDialogs(manager);
}

}  // namespace game::app
