#include "player/commands/RewardCommands.h"

#include <fmt/format.h>

#include "match3/levels/LocationManager.h"
#include "platform/util/Cc.h"
#include "player/commands/localAnswers.h"
#include "player/locations/MailBoxInfo.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/quests/LeaderboardQuest.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

Value MethodClaimDailyBonusReward::emulateServerResponse() {
    M3User& user = M3User::instance();
    const DailyBonusDayData* today = user.dailyBonus() ? user.dailyBonus()->today() : nullptr;
    if (!today || user.counters().loginBonus) {
        skipRequest();
        return makeResponse(Value::map({{"completed", false}}));
    }
    const int64_t lastLogin = User::instance().lastLogin;
    M3LocalUserModule& stored = M3LocalUserModule::instance();
    LocalUserProcessor::instance().applyRewards(Rewards{{.name = today->item, .count = today->count}});
    user.counters().loginBonus = true;
    stored.updateDailyBonus(user.counters().loginSeries, true, lastLogin);

    Value reply = makeGrantAnswer(true);
    reply.set("counters", stored.getCounters());
    reply.set("day", user.dailyBonus()->current);
    reply.set("lastLogin", lastLogin);
    LocalGameManager::getInstance().addCommonDataToEmulatedResponse(reply);
    return makeResponse(reply);
}

Value MethodLocationCatShowed::emulateServerResponse() {
    M3LocalLocationsProcessor& locations = M3LocalUserModule::instance().locationProcessor();
    locations.updateCatShowed(_params["location"].asInt(), true);
    return makeResponse(Value::map({{"location", locations.findLocation(_params["location"].asInt())}}));
}

void MethodLocationCatShowed::checkServerResponse(Value& /*reply*/) {
    M3LocalUserModule::instance().locationProcessor().makeLocationSynced(_params["location"].asInt());
}

Value MethodClaimMailBoxReward::emulateServerResponse() {
    if (isOnline()) {
        return {};
    }
    const int id = _params["location"].asInt();
    const MailBoxInfo mailBox(match3::LocationManager::getInstance().getLocationById(id)->mailBox);
    M3LocalLocationsProcessor& locations = M3LocalUserModule::instance().locationProcessor();
    const Value record = locations.findLocation(id);
    if (mailBox.needStars <= 0) {
        Cc::error(
            fmt::format("MethodClaimMailBoxReward.emulateServerResponse :: location {} does not have a mailbox", id));
        return {};
    }
    if (record.isNull()) {
        Cc::error(fmt::format("MethodClaimMailBoxReward.emulateServerResponse :: userLocation {} does not exist", id));
        return {};
    }
    if (record["mailboxRewarded"].asBool()) {
        return makeResponse(Value::map({{"completed", false}, {"err_msg", "already rewarded"}}));
    }
    LocalUserProcessor::instance().applyRewards(mailBox.rewards);
    locations.updateBoolField(id, "mailboxRewarded", true);

    Value rewards = Value::list();
    for (const Reward& reward : mailBox.rewards) {
        rewards.append(Value::map({{"name", reward.name}, {"count", reward.count}}));
    }
    Value reply = makeGrantAnswer(true);
    reply.set("reward", rewards);
    reply.set("location", record);
    return makeResponse(reply);
}

Value MethodQuestProgress::emulateServerResponse() {
    if (shell::ApplicationConfig::getInstance().isMobile()) {
        skipRequest();
    }
    return {};
}

MethodQuestTaskClaimReward::MethodQuestTaskClaimReward(int taskId)
    : Method("questTask.claimReward", {{"taskId", taskId}},
             {.customResponse = true, .allowOffline = false, .canCancel = true}) {
    const Ref<LeaderboardQuest>& quest = M3User::instance().leaderboardQuest();
    if (const Ref<LeaderBoardTaskData> task = quest ? quest->getTaskById(taskId) : nullptr) {
        task->rewarded = true;
    }
}

}  // namespace game::player
