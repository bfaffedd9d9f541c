/*
 * Builds the video offer for a level once, in the constructor: it filters the start boosters,
 * draws one at random and looks up its billing item. videoAvailable() asks the user's ad offer
 * anew at each call, so an offer can lapse after it was built.
 */
#include "widgets/boosters/VideoBoosterInfo.h"

#include "match3/boosters/BoosterNames.h"
#include "platform/base/random.h"
#include "player/M3Repository.h"
#include "player/billing/BillingItemManager.h"
#include "player/user/M3User.h"
#include "player/user/UserAdOffer.h"

namespace game::widgets {

VideoBoosterInfo::VideoBoosterInfo(const match3::StartBoosterDataSource& levelBoosters) {
    constexpr int LEVELS_AFTER_UNLOCK = 3;
    const int level = player::M3User::instance().findLastLevel();
    const player::BoostersAvailability& unlocks = player::M3Repository::getInstance().boostersAvailable();
    for (const std::string_view name : match3::BoosterNames::START_BOOSTERS_LIST) {
        const match3::StartBoosterData* const entry = levelBoosters.getData(name);
        // The comparison is strict: with a last level of 20, a required level of 16 passes (16 <
        // 17) and 17 doesn't.
        if (entry && entry->available && unlocks.getReqLevel(entry->type) < level - LEVELS_AFTER_UNLOCK) {
            _availableList.emplace_back(name);
        }
    }
    if (!_availableList.empty()) {
        _currentType = _availableList[static_cast<size_t>(randomInt(0, static_cast<int>(_availableList.size()) - 1))];
        _billingItem = player::BillingItemManager::getInstance().getItemById(videoName());
    }
}

bool VideoBoosterInfo::videoAvailable() const {
    // If no booster qualified, the item is still null and the ad offer isn't asked.
    return _billingItem && player::M3User::instance().adOffer()->canSeeStartBoosterVideo();
}

}  // namespace game::widgets
