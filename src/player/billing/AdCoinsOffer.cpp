/*
 * Decides whether a video for coins can be offered and times the pause before the next block of
 * videos. update() takes over the server's counts, isEnabled() and canSeeVideo() check them
 * against the config, and showVideo() hands the purchase to BillingApi, which answers through
 * onSuccessVideo() or onFailVideo().
 */
#include "player/billing/AdCoinsOffer.h"

#include "platform/tween/Delayed.h"
#include "player/ads/VideoAdManager.h"
#include "player/billing/BillingApi.h"
#include "player/billing/BillingItemManager.h"
#include "player/config/M3GameConfig.h"
#include "player/dialogs/ShopCoinsWindowParams.h"
#include "player/dialogs/openDialog.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"

namespace game::player {

Ref<BillingItem> AdCoinsOffer::billingItem() {
    return BillingItemManager::getInstance().getItemById("map_state_coins_video");
}

void AdCoinsOffer::update(const Value& data) {
    _enabled = data.isMap();
    _viewedCount = data["viewedCount"].asInt(_viewedCount);
    _blockViewedCount = data["blockViewedCount"].asInt(_blockViewedCount);
    _lastViewed = data["lastViewed"].asInt64(_lastViewed);
    // A pause timed for the previous record has to go first, or enableNextBlock() could later zero
    // the count that has just arrived.
    tween::Delayed::killCallsTo(this, &AdCoinsOffer::enableNextBlock);
    if (_enabled && _lastViewed > 0 && _lastViewed < TimeUtil::instance().wholeServerSeconds()) {
        scheduleNextBlock(TimeUtil::instance().serverTimeSeconds() - static_cast<double>(_lastViewed));
    }
}

void AdCoinsOffer::scheduleNextBlock(double secondsSinceLastVideo) {
    const VideoCoinsOfferConfig& config = M3GameConfig::instance().videoCoinsOfferConfig;
    tween::Delayed::killCallsTo(this, &AdCoinsOffer::enableNextBlock);
    // A pause is timed only when the current block is used up and the config allows further
    // blocks.
    if (_viewedCount >= config.blockAdsNumber && _blockViewedCount < config.blocks) {
        // With a pause of 600 seconds and the last video 450 seconds ago, 150 remain; after 700
        // seconds the result is 0, not -100.
        const double pause = std::max(0.0, config.betweenBlockCdTime - secondsSinceLastVideo);
        tween::Delayed::call(pause, this, &AdCoinsOffer::enableNextBlock);
    }
}

bool AdCoinsOffer::isEnabled() const {
    return _enabled && billingItem() && VideoAdManager::getInstance().isAvaliable() &&
           M3User::instance().findLastLevel() >= M3GameConfig::instance().videoCoinsOfferConfig.level;
}

bool AdCoinsOffer::canSeeVideo() const {
    return isEnabled() && _viewedCount < M3GameConfig::instance().videoCoinsOfferConfig.blockAdsNumber;
}

void AdCoinsOffer::showVideo(Delegate<void()> onSuccess) {
    _onSuccessCallback = std::move(onSuccess);
    if (const Ref<BillingItem> item = billingItem()) {
        BillingApi::getInstance().buyVideoItem(item, {this, &AdCoinsOffer::onSuccessVideo},
                                               {this, &AdCoinsOffer::onFailVideo});
    }
}

void AdCoinsOffer::onSuccessVideo(const BillingApiSuccessData&) {
    // The full pause starts now. The count isn't raised here, so the pause is timed only if
    // update() has already brought a count that fills the block.
    scheduleNextBlock(0);
    _onSuccessCallback();
}

void AdCoinsOffer::onFailVideo(std::string_view reason) {
    // Other reasons end without a dialog, and onSuccess isn't called for any failure.
    if (reason == BillingFailure::ERROR) {
        openDialog(AD_NOT_AVAILABLE_DIALOG, nullptr, {.top = true});
    }
}

}  // namespace game::player
