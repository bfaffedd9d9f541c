#include "player/user/DailyBonusHelper.h"

#include <fmt/format.h>

#include <algorithm>

#include "net/ApiConnector.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/base/clampedSum.h"
#include "platform/context/AppContext.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Web.h"
#include "platform/util/Cc.h"
#include "player/GameEvent.h"
#include "player/M3Repository.h"
#include "player/analytics/Analytics.h"
#include "player/analytics/vocabulary/FirebaseEventSender.h"
#include "player/commands/Methods.h"
#include "player/dialogs/openDialog.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/social/SocialApi.h"
#include "player/social/gifts/GiftHelper.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "services/storage/LocalData.h"
#include "services/text/SocialTexts.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

using services::LocalData;
using shell::PlatformInfo;

namespace {

constexpr const char* CAN_CLAIM_OFFLINE = "can_get_dailybonus_offline";
constexpr int FIRST_LEVEL_WITH_BONUS = 2;

/// A game that runs without any server would wait for ever for the synchronisation that allows the next claim.
bool mayClaimOffline() {
    return LocalData::getInstance().getInt(CAN_CLAIM_OFFLINE) == 1 || engine::Engine::current().web().isCutOff();
}

int continuedLoginSeries() {
    return clampedSum(std::max(M3User::instance().counters().loginSeries, 0), 1);
}

bool isUnclaimed(const DailyBonusData& track) {
    return track.today() && !M3User::instance().counters().loginBonus;
}

}  // namespace

DailyBonusHelper& DailyBonusHelper::getInstance() {
    return context::AppContext::get<DailyBonusHelper>();
}

Ref<DailyBonusData> DailyBonusHelper::check() {
    const Ref<DailyBonusData> track = M3User::instance().dailyBonus();
    if (!std::exchange(_firstCheck, false) || !track) {
        return nullptr;
    }
    if (const int days = daysToRollOffline(*track); days >= 1) {
        startDay(*track, days == 1 ? continuedLoginSeries() : 1, TimeUtil::instance().getServerMidnightTime());
    }
    return isUnclaimed(*track) && M3User::instance().findLastLevel() >= FIRST_LEVEL_WITH_BONUS ? track : nullptr;
}

bool DailyBonusHelper::isAvailable() {
    const Ref<DailyBonusData> track = M3User::instance().dailyBonus();
    if (!track) {
        return false;
    }
    if (daysToRollOffline(*track) >= 1) {
        startDay(*track, continuedLoginSeries(), User::instance().lastLogin);
    }
    return isUnclaimed(*track);
}

int DailyBonusHelper::daysToRollOffline(const DailyBonusData& track) {
    const int64_t lastLogin = User::instance().lastLogin;
    if (!mayClaimOffline() || lastLogin <= 0 || track.bonuses.empty() || net::ApiConnector::getInstance().online()) {
        return 0;
    }
    const int64_t midnight = TimeUtil::instance().getServerMidnightTime();
    const int days = TimeUtil::daysBetween(lastLogin, midnight);
    if (days < 0) {  // the device's clock was ahead at the last login
        const UserCounters& counters = M3User::instance().counters();
        User::instance().lastLogin = midnight;
        M3LocalUserModule::instance().updateDailyBonus(counters.loginSeries, counters.loginBonus, midnight);
    }
    return days;
}

void DailyBonusHelper::startDay(DailyBonusData& track, int loginSeries, int64_t lastLogin) {
    UserCounters& counters = M3User::instance().counters();
    counters.loginBonus = false;
    counters.loginSeries = loginSeries;
    track.current = (loginSeries - 1) % static_cast<int>(track.bonuses.size());
    User::instance().lastLogin = lastLogin;
    M3LocalUserModule::instance().updateDailyBonusCurrent(track.current);
    M3LocalUserModule::instance().updateDailyBonus(loginSeries, false, lastLogin);
}

void DailyBonusHelper::getRewards(Delegate<void()> callback, int currentDay) {
    Cc::log("Daily bonus getRewards, Platform:" + PlatformInfo::getSocialPlatform());
    _getRewardsCallback = std::move(callback);
    if (std::exchange(_sendedRequest, true)) {
        return;
    }
    if (needLockScreen()) {
        _waitScreen = holdWaitScreen();
    }
    net::ApiConnector::getInstance().call(Methods::makeClaimDailyBonusReward(),
                                          {this, &DailyBonusHelper::dailyGetHandler});
    Analytics::trackDesign("DailyBonus:Grab", currentDay);
}

void DailyBonusHelper::dailyGetHandler(const Value& /*reply*/) {
    _waitScreen.release();
    if (!net::ApiConnector::getInstance().online()) {
        LocalData::getInstance().setInt(CAN_CLAIM_OFFLINE, 0);
    }
    const Ref<DailyBonusData>& track = M3User::instance().dailyBonus();
    if (const DailyBonusDayData* today = track ? track->today() : nullptr; today && today->item == "coins") {
        FirebaseEventSender::earnCoins("daily", today->count);
    }
    M3Repository::getInstance().eventDispatcher().dispatchEvent(GameEvent(GameEvent::DAILY_BONUS_GETTED));
    std::exchange(_getRewardsCallback, {})();
}

void DailyBonusHelper::giveToFriend(FriendGift gift, Delegate<void()> callback) {
    _friendGift = std::move(gift);
    _friendCallback = std::move(callback);
    GiftHelper::getInstance().requestToFriend(
        {_friendGift.friendId,
         services::SocialTexts::getText(SocialApi::getInstance().network(), "KeepMyGift", {}),
         "dailyBonus",
         "daily",
         /*forceRequestBox=*/true,
         {this, &DailyBonusHelper::friendRequestCallback}});
}

void DailyBonusHelper::friendRequestCallback(const Ref<SocialRequest>& request) {
    const bool succeeded = request->succeeded();
    if (succeeded) {
        GiftHelper::getInstance().sendGiftToFriend(_friendGift.friendId, _friendGift.giftId, _friendGift.count);
    }
    Analytics::trackDesign(succeeded ? "DailyBonus:SendSuccess" : "DailyBonus:SendFail", _friendGift.currentDay);
    std::exchange(_friendCallback, {})();
}

void DailyBonusHelper::onUserSynced() {
    LocalData::getInstance().setInt(CAN_CLAIM_OFFLINE, 1);
}

bool DailyBonusHelper::needLockScreen() {
    return PlatformInfo::getSocialPlatform() != "OK";
}

}  // namespace game::player
