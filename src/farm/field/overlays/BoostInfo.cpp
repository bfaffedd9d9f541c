/*
 * Takes a snapshot of the ways to speed up one job from the inventory, the shop and the video
 * limits.
 */
#include "farm/field/overlays/BoostInfo.h"

#include "farm/model/user/FarmUser.h"
#include "player/ads/VideoAdManager.h"
#include "player/billing/BillingItemManager.h"

namespace game::farm {

namespace {

bool canWatchBoostVideo() {
    return player::VideoAdManager::getInstance().isAvaliable() && FarmUser::instance().canSeeVideoBoostBuild();
}

}  // namespace

BoostInfo::BoostInfo(BoostItems items, int secondsLeft)
    : _inventoryCount(FarmUser::instance().inventory().getCountName(items.booster)),
      _videoBillingItem(player::BillingItemManager::getInstance().getItemById(items.videoLot)),
      _userCanSeeAdv(_videoBillingItem && canWatchBoostVideo() && secondsLeft >= MIN_TIME_FOR_VIDEO) {}

void BoostInfo::useVideo() {
    // Counted first, so that the new check already includes this video.
    ++FarmUser::instance().boostVideoShown;
    _userCanSeeAdv = canWatchBoostVideo();
}

}  // namespace game::farm
