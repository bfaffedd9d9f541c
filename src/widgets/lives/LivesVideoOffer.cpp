/*
 * Offers lives in return for watching a video. offer() picks a lot and counts the opening,
 * isAvailable() tells whether it can be watched now, and watch() starts the video, whose success
 * leads to onSuccessVideo() and the caller's callback. The count of openings lives in the
 * repository, so the rotation of lots outlasts one offer.
 */
#include "widgets/lives/LivesVideoOffer.h"

#include <algorithm>

#include "player/M3Repository.h"
#include "player/ads/VideoAdManager.h"
#include "player/analytics/session/SessionManager.h"
#include "player/analytics/vocabulary/CategoryInterface.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/billing/BillingItemManager.h"
#include "player/config/M3GameConfig.h"
#include "player/user/M3User.h"

namespace game::widgets {

using player::CategoryInterface;
using player::M3Repository;

namespace {

// Goes through the lots from the highest id down, each for showLimit openings. With two lots and a
// limit of 3, openings 0 to 2 give the first and 3 to 5 the second, and 6 starts over at 0. The
// limit is at least 1, because it divides.
Ref<player::BillingItem> getVideoLot() {
    player::BillingItemManager::Items offers = player::BillingItemManager::getInstance().getLivesVideoInfo();
    std::ranges::stable_sort(offers, std::greater(), &player::BillingItem::id);
    int& openings = M3Repository::getInstance().buyLivesOpeningCount;
    const int showLimit = std::max(1, player::M3GameConfig::instance().prefailLotShowLimit);
    if (openings / showLimit >= std::ssize(offers)) {
        openings = 0;
    }
    return offers.empty() ? nullptr : offers[openings / showLimit];
}

}  // namespace

void LivesVideoOffer::offer() {
    _item = getVideoLot();
    if (isAvailable()) {
        // Only an offer that can be watched counts, so a lot doesn't use up its turns while no
        // video is ready.
        ++M3Repository::getInstance().buyLivesOpeningCount;
        CategoryInterface::buttonGenerateDialog("generated_" + _item->nameItem());
        player::SessionManager::sendVideoAdsLivesGenerated();
    }
}

bool LivesVideoOffer::isAvailable() const {
    return _item && player::VideoAdManager::getInstance().isAvaliable() &&
           player::M3User::instance().canSeeVideoAdvForLife();
}

bool LivesVideoOffer::givesUnlimitedLives() const {
    return _item && _item->hasUnlimitedLife();
}

std::string LivesVideoOffer::getVideoLotName() const {
    return isAvailable() ? "___" + _item->nameItem() : "";
}

// Needs a lot from offer(), because onSuccessVideo() uses _item without a check.
void LivesVideoOffer::watch(Delegate<void()> onWatched) {
    _onWatched = std::move(onWatched);
    _purchase.watchVideo(_item, {this, &LivesVideoOffer::onSuccessVideo});
}

void LivesVideoOffer::onSuccessVideo(const player::BillingApiSuccessData& /*data*/) {
    player::FirebaseEventSender::livesBought(_item.get());
    // After a watched video the rotation begins again with the highest id.
    M3Repository::getInstance().buyLivesOpeningCount = 0;
    ++M3Repository::getInstance().buyLivesByVideo;
    CategoryInterface::buttonClickDialog("eventRewardsReceived_" + _item->nameItem());
    player::SessionManager::sendVideoAdsLivesViewed();
    _onWatched();
}

}  // namespace game::widgets
