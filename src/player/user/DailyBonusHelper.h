#pragma once

#include <string>

#include "platform/base/Delegate.h"
#include "platform/base/Hold.h"
#include "player/user/DailyBonusData.h"

namespace game::player {

class SocialRequest;

/// Decides at the start of a run whether today's bonus is offered, and claims it. The server counts the days of the
/// login series; offline this class does, but only for one claim between two synchronisations, so that setting the
/// device's clock forward earns little. (A game without any server has no such limit.) The reward itself arrives with
/// the reply to the claim.
class DailyBonusHelper : public Object {
public:
    /// The same reward as today's, for a friend.
    struct FriendGift {
        std::string friendId;
        std::string giftId;
        int count = 0;
        int currentDay = 0;
    };

    static DailyBonusHelper& getInstance();

    /// The track to show, or null when there is nothing to offer. Only the first call of a run can offer anything.
    Ref<DailyBonusData> check();
    /// Whether today's bonus can still be claimed.
    bool isAvailable();

    /// Claims today's bonus, at most once in a run, and calls back when the claim has been answered.
    void getRewards(Delegate<void()> callback, int currentDay);
    /// Has the network ask the friend, and calls back when that is over. Comes after the claim, so that the player sees
    /// the own reward before the network's dialog covers it.
    void giveToFriend(FriendGift gift, Delegate<void()> callback);

    /// Allows one more claim without a connection.
    static void onUserSynced();
    /// Whether the wait screen covers a claim.
    static bool needLockScreen();

private:
    /// The days since the last login if they are to be counted here, offline; otherwise 0.
    static int daysToRollOffline(const DailyBonusData& track);
    static void startDay(DailyBonusData& track, int loginSeries, int64_t lastLogin);
    void friendRequestCallback(const Ref<SocialRequest>& request);
    void dailyGetHandler(const Value& reply);

    bool _firstCheck = true;
    bool _sendedRequest = false;
    Delegate<void()> _getRewardsCallback;
    FriendGift _friendGift;
    Delegate<void()> _friendCallback;
    Hold _waitScreen;
};

}  // namespace game::player
