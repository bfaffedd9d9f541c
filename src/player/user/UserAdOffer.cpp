/*
 * Reads the two video offers from their own entries of one map and passes questions and calls on
 * to them. Both objects are created with this one and then updated in place, so they are never
 * null.
 */
#include "player/user/UserAdOffer.h"

#include "player/billing/AdCoinsOffer.h"
#include "player/billing/AdStartBoosterOffer.h"
#include "player/checkedEntries.h"

namespace game::player {

namespace {

constexpr const char* COINS_OFFER = "AdsVideoBlockOffer";
constexpr const char* START_BOOSTER_OFFER = "AdsVideoStartBoosterOffer";

}  // namespace

UserAdOffer::UserAdOffer(const Value& data)
    : _coinsOffer(make<AdCoinsOffer>(mapEntry(data, COINS_OFFER))),
      _startBoostersOffer(make<AdStartBoosterOffer>(mapEntry(data, START_BOOSTER_OFFER))) {}

// The check for the key tells an offer that the map leaves out, which stays as it is, from a null
// map, which updates both with nothing.
void UserAdOffer::update(const Value& data) {
    if (data.isNull() || data.has(COINS_OFFER)) {
        _coinsOffer->update(mapEntry(data, COINS_OFFER));
    }
    if (data.isNull() || data.has(START_BOOSTER_OFFER)) {
        _startBoostersOffer->update(mapEntry(data, START_BOOSTER_OFFER));
    }
}

bool UserAdOffer::canSeeCoinsVideo() const {
    return _coinsOffer->canSeeVideo();
}

void UserAdOffer::showCoinsVideo(const Delegate<void()>& onSuccess) {
    _coinsOffer->showVideo(onSuccess);
}

Ref<BillingItem> UserAdOffer::coinsVideoBillingItem() const {
    return _coinsOffer->billingItem();
}

bool UserAdOffer::canSeeStartBoosterVideo() const {
    return _startBoostersOffer->canSeeVideo();
}

}  // namespace game::player
