#pragma once

#include "display/tree/DisplayObject.h"
#include "player/billing/BillingItem.h"

namespace game::dialogs {

/// Where the item grants farm money, gives the image a picture of that in place of its coins. Either may be null.
void showFarmMoneyPicture(const player::BillingItem* item, display::DisplayObject* coinsImage);

}  // namespace game::dialogs
