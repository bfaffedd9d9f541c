#include "dialogs/level_lost/movesOffers.h"

#include <algorithm>
#include <utility>

#include "dialogs/level_lost/PrefailSession.h"
#include "match3/boosters/BoosterNames.h"
#include "player/M3Repository.h"
#include "player/ads/VideoAdManager.h"
#include "player/billing/BillingItemManager.h"
#include "player/config/M3GameConfig.h"
#include "player/user/M3User.h"
#include "player/user/User.h"

namespace game::dialogs {

using player::BillingItem;
using player::M3GameConfig;
using player::M3User;
using player::User;

namespace {

using Candidates = player::BillingItemManager::Items;

/// Removes the item of this name from the list; null where there is none.
Ref<BillingItem> takeNamed(Candidates& candidates, std::string_view name) {
    const auto found = std::ranges::find(candidates, name, &BillingItem::nameItem);
    if (found == candidates.end()) {
        return nullptr;
    }
    const Ref<BillingItem> item = std::move(*found);
    candidates.erase(found);
    return item;
}

/// Sets a price that is one to two steps (`movesActionCoinAdd`) above the player's coins, or else the catalogue's.
void priceForFirstPayment(BillingItem& offer) {
    const M3GameConfig& config = M3GameConfig::instance();
    const int64_t step = std::max(1, config.movesActionCoinAdd);
    const int64_t price = (User::instance().currency().coins + step - 1) / step * step + step;
    if (price > config.movesActionMinPrice) {
        offer.addClientParam("priceCoins", price);
        offer.setDbPrice(static_cast<float>(price));
    } else {
        offer.removeClientParam("priceCoins");
        offer.setDbPrice(offer.cataloguePrice());
    }
}

/// Each candidate is offered "prefailLotShowLimit" times in a row.
Ref<BillingItem> chooseMovieLot(const Candidates& candidates) {
    int& openings = player::M3Repository::getInstance().prefailOpeningCount;
    int index = openings++ / std::max(1, M3GameConfig::instance().prefailLotShowLimit);
    if (index >= std::ssize(candidates)) {
        openings = 1;
        index = 0;
    }
    return candidates.empty() ? nullptr : candidates[index];
}

bool isBoosterThatPlayerLacks(const player::Reward& reward) {
    using match3::BoosterNames;
    return BoosterNames::contains(BoosterNames::BOOSTERS_FIELD_LIST, reward.name) &&
           player::M3Repository::getInstance().availableBooster(reward.name) &&
           M3User::instance().boosters().getCount(reward.name) == 0;
}

Ref<BillingItem> chooseBooster(const Candidates& candidates) {
    const auto found = std::ranges::find_if(
        candidates, [](const auto& item) { return std::ranges::any_of(item->rewards(), isBoosterThatPlayerLacks); });
    return found == candidates.end() ? nullptr : *found;
}

}  // namespace

MovesOffers chooseMovesOffers(int level, bool isNearMiss) {
    constexpr int PROFILE_WITH_FIRST_OFFERS = 41;
    const M3GameConfig& config = M3GameConfig::instance();
    const User& user = User::instance();
    const Ref<player::UserLevel> record = M3User::instance().findLevel(level);

    const bool isFirstPayment = user.isNotPayed() && M3User::instance().availableFirstPayMoves() &&
                                user.currency().coins < config.movesActionCoinCondition;
    const bool canAsk = user.isActiveNotPayed() && record && !PrefailSession::getInstance().askedLevels.contains(level);
    const bool canWatch = player::VideoAdManager::getInstance().isAvaliable() && user.canSeePrefailVideoAdv() &&
                          record && record->availableSeeAdv;

    const std::string profileOffer = std::string("bonusMoves_lot2_") + (isFirstPayment ? "noaction_" : "") + "profile" +
                                     (user.isWhale() ? "whale" : std::to_string(user.profileType()).substr(0, 1));
    Candidates candidates = player::BillingItemManager::getInstance().getBonusMovesInfo(
        isFirstPayment && !config.movesActionName.empty() ? config.movesActionName : PLAIN_MOVES_OFFER,
        canAsk     ? ASK_MOVES_OFFER
        : canWatch ? VIDEO_MOVES_OFFER
                   : profileOffer);

    MovesOffers offers{takeNamed(candidates, config.movesActionName), nullptr};
    if (offers.first) {
        priceForFirstPayment(*offers.first);
    } else {
        offers.first = takeNamed(candidates, PLAIN_MOVES_OFFER);
    }

    const Ref<BillingItem> plainVideo = takeNamed(candidates, VIDEO_MOVES_OFFER);
    std::ranges::stable_sort(candidates, {}, &BillingItem::id);
    if (!isNearMiss && user.profileType() != PROFILE_WITH_FIRST_OFFERS) {
        std::ranges::reverse(candidates);
    }
    if (plainVideo) {
        candidates.insert(candidates.begin(), plainVideo);
    }
    offers.second = canAsk     ? takeNamed(candidates, ASK_MOVES_OFFER)
                    : canWatch ? chooseMovieLot(candidates)
                               : chooseBooster(candidates);
    return offers;
}

}  // namespace game::dialogs
