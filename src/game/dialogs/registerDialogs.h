// The table of dialogs. Each feature has a file with its rows, a line here and a line in registerDialogs.cpp; git
// merges both lists by keeping the lines of all sides.
#pragma once

#include "ui/dialogs/DialogManager.h"

namespace game::app {

void registerDialogs(ui::DialogManager& manager);

void registerComixDialogs(ui::DialogManager& manager);
void registerFarmDialogs(ui::DialogManager& manager);
void registerEventDialogs(ui::DialogManager& manager);
void registerFarmMainDialogs(ui::DialogManager& manager);
void registerFarmTradeDialogs(ui::DialogManager& manager);
void registerHudDialogs(ui::DialogManager& manager);
void registerMapMenuDialogs(ui::DialogManager& manager);
void registerSettingsDialogs(ui::DialogManager& manager);
void registerLevelDialogs(ui::DialogManager& manager);
void registerMapDialogs(ui::DialogManager& manager);
void registerOfferDialogs(ui::DialogManager& manager);
void registerShopDialogs(ui::DialogManager& manager);
void registerSpeechDialogs(ui::DialogManager& manager);
void registerSystemDialogs(ui::DialogManager& manager);

}  // namespace game::app
