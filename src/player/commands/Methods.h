#pragma once

#include "player/commands/BillingCommands.h"
#include "player/commands/LevelCommands.h"
#include "player/commands/RewardCommands.h"
#include "player/commands/SessionCommands.h"
#include "player/commands/SettingsCommands.h"
#include "player/commands/SocialCommands.h"

namespace game::player {

/// Makes the frequently used commands; the arguments are those of the command's constructor.
///
///     connector.call(Methods::makeLevelClose(level, loseAttempts, freezeAttempts));
struct Methods {
    template <class Command>
    struct Factory {
        template <class... Args>
        Ref<net::Method> operator()(Args&&... args) const {
            return make<Command>(std::forward<Args>(args)...);
        }
    };

    Methods() = delete;

    static constexpr Factory<MethodUserSocialParams> makeUserSocialParams{};
    static constexpr Factory<MethodUserGet> makeUserGet{};
    static constexpr Factory<MethodConfigGame> makeGameConfig{};
    static constexpr Factory<MethodSyncTime> makeSyncTime{};

    static constexpr Factory<MethodLevelEnd> makeLevelEnd{};
    static constexpr Factory<MethodLevelOpen> makeOpenLevel{};
    static constexpr Factory<MethodLevelClose> makeLevelClose{};
    static constexpr Factory<MethodLevelBoosterSimplification> makeSimplificationByBooster{};
    static constexpr Factory<MethodLevelTop> makeLevelTop{};

    static constexpr Factory<MethodShopCheckFbPayment> makeCheckFbPayment{};
    static constexpr Factory<MethodShopCheckYmPayment> makeCheckYmPayment{};
    static constexpr Factory<MethodUserGetCustomParams> makeUserUpdate{};
    static constexpr Factory<MethodBillingGetMobileShopData> makeMobileShopData{};
    static constexpr Factory<MethodBillingUseSpecialOffer> useSpecialOffer{};
    static constexpr Factory<MethodBillingCancelPayment> billingCancelPayment{};

    static constexpr Factory<MethodMailCheck> makeMailCheck{};
    static constexpr Factory<MethodMailRemove> makeMailRemove{};
    static constexpr Factory<MethodMailTake> makeMailTake{};
    static constexpr Factory<MethodMailSendGift> makeMailSendGift{};
    static constexpr Factory<MethodMailSendRequest> makeMailSendRequest{};
    static constexpr Factory<MethodMailSendResponse> makeMailSendResponse{};
    static constexpr Factory<MethodBonusFriendInvite> makeBonusFriendInvite{};
    static constexpr Factory<MethodFriendsTop> makeFriendsTop{};
    static constexpr Factory<MethodLeaderboardTop> makeLeaderboardTop{};

    static constexpr Factory<MethodGetDailyBonusInfo> makeGetDailyBonusInfo{};
    static constexpr Factory<MethodClaimDailyBonusReward> makeClaimDailyBonusReward{};
    static constexpr Factory<MethodRemoveUnlimitedLives> removeUnlimitedLives{};
    static constexpr Factory<MethodLocationBuy> makeLocationBuy{};
    static constexpr Factory<MethodClaimMailBoxReward> makeClaimMailBoxReward{};
    static constexpr Factory<MethodQuestProgress> makeQuestProgress{};
    static constexpr Factory<MethodQuestClaimReward> makeClaimReward{};
    static constexpr Factory<MethodQuestTaskClaimReward> makeClaimTaskReward{};
    static constexpr Factory<MethodFinishInviteTasks> makeFinishInviteTasks{};
    static constexpr Factory<MethodUserResetSocialQuest> resetSocialQuest{};

    static constexpr Factory<MethodUserSetLanguage> makeUserSetLanguage{};
    static constexpr Factory<MethodUserSetOffer> setOffer{};
    static constexpr Factory<MethodUserSetSoundSettings> setSoundSettings{};
    static constexpr Factory<MethodUserSetPushNotifSettings> setPushNotifSettings{};
    static constexpr Factory<MethodUserSetStorylineSettings> setShowStoryLine{};
    static constexpr Factory<MethodUserAcceptPolicy> makeUserAcceptPolicy{};
    static constexpr Factory<MethodUserSetTutorialParams> makeUserSetTutorialParams{};
};

}  // namespace game::player
