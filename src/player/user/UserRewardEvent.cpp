/*
 * Builds the event from the server's record and answers which of its rewards are locked, claimable
 * or gone. Claimed rewards leave the list, and the other queries work on what remains, so the list
 * itself is the event's progress.
 */
#include "player/user/UserRewardEvent.h"

#include <algorithm>

#include "player/billing/RewardEvent.h"
#include "player/time/TimeUtil.h"

namespace game::player {

void UserRewardEvent::parse(const Value& data) {
    // Filled aside and moved in at the end, so a rejected record leaves the defaults and nothing
    // of the previous event.
    UserRewardEvent parsed;
    for (const Value& item : data["items"].items()) {
        parsed._data.push_back(make<RewardEvent>(item));
    }
    const auto isInCatalogue = [](const Ref<RewardEvent>& reward) { return reward->itemInfo() != nullptr; };
    // all_of also accepts an empty list: a map without items keeps its action id, but has no
    // offer.
    if (data.isMap() && std::ranges::all_of(parsed._data, isInCatalogue)) {
        parsed._actionId = data["actionId"].asInt();
        parsed._actionType = data["actionType"].asString();
        parsed._expires = data["expires"].asDouble();
    } else {
        parsed._data.clear();
    }
    parsed.eventCallWindowShowed = eventCallWindowShowed;
    *this = std::move(parsed);
}

bool UserRewardEvent::available() const {
    const bool hasEnded = _expires > 0 && _expires <= TimeUtil::instance().serverTimeMs();
    // With no rewards left, 0 of 0 are claimable, which counts as all, so an empty event is never
    // available.
    return !isAllRewardsCanClaim() && !hasEnded && _actionId > 0;
}

Ref<RewardEvent> UserRewardEvent::getRewardForLevel(int level, bool excludeCanClaim) const {
    const auto found = std::ranges::find_if(_data, [&](const Ref<RewardEvent>& reward) {
        // With excludeCanClaim, a claimable reward is passed over and a later one on the same
        // level can still be found.
        return reward->level() == level && !(excludeCanClaim && reward->canClaimReward());
    });
    return found == _data.end() ? nullptr : *found;
}

std::vector<Ref<RewardEvent>> UserRewardEvent::getRewardsCanClaim() const {
    std::vector<Ref<RewardEvent>> claimable;
    std::ranges::copy_if(_data, std::back_inserter(claimable), &RewardEvent::canClaimReward);
    return claimable;
}

void UserRewardEvent::setRewardClaimed(const Ref<RewardEvent>& reward) {
    if (std::erase(_data, Ref<RewardEvent>(reward)) > 0) {
        reward->rewardClaimed();
    }
}

}  // namespace game::player
