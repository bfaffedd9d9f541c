#pragma once

#include <string>
#include <vector>

#include "platform/base/Value.h"

namespace game::player {

class RewardEvent;

/// The seasonal chest event: rewards that unlock on certain levels, until a certain time.
class UserRewardEvent {
public:
    // The event's dialogs.
    static constexpr const char* eventCallWindowName = "EventCallTemplate";  ///< the invitation
    static constexpr const char* eventWindowName = "EventTemplate";
    static constexpr const char* eventGetWindowName = "GetEventTemplate";  ///< taking a reward

    /// Replaces the event. Null means no event, and so does one with a reward that the shop's catalogue lacks.
    void parse(const Value& data);

    bool hasOffer() const { return !_data.empty(); }
    /// Whether the event runs and some reward is still locked.
    bool available() const;

    const std::vector<Ref<RewardEvent>>& data() const { return _data; }
    /// The first reward on this level; null for none.
    Ref<RewardEvent> getRewardForLevel(int level, bool excludeCanClaim = false) const;
    std::vector<Ref<RewardEvent>> getRewardsCanClaim() const;
    bool isAllRewardsCanClaim() const { return getRewardsCanClaim().size() == _data.size(); }
    /// Takes the reward out of the event, which ends with the last one. Ignores a reward that isn't one of its own.
    void setRewardClaimed(const Ref<RewardEvent>& reward);

    int actionId() const { return _actionId; }
    /// The server time in milliseconds at which the event ends; 0 or less for never.
    double expires() const { return _expires; }

    /// The kind of chest.
    const std::string& actionType() const { return _actionType; }
    bool isRegular() const { return _actionType == "RegularChest"; }
    bool isHalloween() const { return _actionType == "HalloweenChest"; }
    bool isThanksgiving() const { return _actionType == "ThanksgivingDayChest"; }
    bool isChristmas() const { return _actionType == "ChristmasChest"; }
    bool isStValentinesDay() const { return _actionType == "StValentinesDayChest"; }
    bool isEaster() const { return _actionType == "EasterChest"; }

    /// Whether the invitation was shown. A parse leaves it as it is.
    bool eventCallWindowShowed = false;

private:
    std::vector<Ref<RewardEvent>> _data;
    double _expires = 0;
    int _actionId = 0;
    std::string _actionType = "Undefined";
};

}  // namespace game::player
