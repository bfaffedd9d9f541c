/*
 * Swaps the texture of a purchase dialog's picture when the item grants farm money.
 */
#include "dialogs/shop/showFarmMoneyPicture.h"

#include "assets/CoreLoaderBase.h"
#include "display/drawing/Image.h"
#include "ui/images/AtlasManager.h"

namespace game::dialogs {

void showFarmMoneyPicture(const player::BillingItem* item, display::DisplayObject* coinsImage) {
    // The cast gives null both for a null pointer and for an element that isn't an Image, so one
    // test covers the two.
    auto* const image = dynamic_cast<display::Image*>(coinsImage);
    if (image && item && item->hasReward(player::RewardNames::FARM_MONEY)) {
        image->setTexture(ui::AtlasManager::getTexture(assets::CoreLoaderBase::DIALOGS_ATLAS, "FarmCoinsPackImage_4"));
    }
}

}  // namespace game::dialogs
