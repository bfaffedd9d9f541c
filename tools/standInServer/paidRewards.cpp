#include "tools/standInServer/paidRewards.h"

#include <algorithm>
#include <cmath>

#include "player/M3Repository.h"
#include "player/commands/localAnswers.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/offline/paidRewardIds.h"
#include "player/time/TimeUtil.h"
#include "player/user/User.h"

namespace game::stand_in {

using namespace player;

namespace {

/// A map from each id to what the player has gained; to null once a device has shown that it has got that.
constexpr const char* PAID = "paidRewards";

Value paidRewards() {
    const Value saved = M3Repository::getInstance().localDataUtil().getSavedResponse(PAID);
    return saved.isMap() ? saved.clone() : Value::map();
}

void save(const Value& rewards) {
    M3Repository::getInstance().localDataUtil().updateSavedResponse(PAID, rewards);
}

/// What an upload replaces. The farm comes by a way of its own.
Value belongings() {
    const M3LocalUserModule& user = M3LocalUserModule::instance();
    const double unlimitedMs =
        user.getLives()["unlimitedLifeExpirationTime"].asDouble() - TimeUtil::instance().serverTimeMs();
    Value counts = user.getBoosters().clone();
    counts.set(RewardNames::COINS, LocalUserProcessor::instance().getCurrency()[RewardNames::COINS]);
    counts.set(RewardNames::LIFE, user.getLives()["lives"]);
    counts.set(RewardNames::UNLIMITED_LIVES, static_cast<int>(std::lround(std::max(unlimitedMs, 0.0) / 1000)));
    return counts;
}

Value gainedSince(const Value& before) {
    const Value now = belongings();
    Value gained = Value::list();
    for (const auto& [name, count] : now.entries()) {
        if (const int gain = count.asInt() - before[name].asInt(); gain > 0) {
            gained.append(Value::map({{"name", name}, {"count", gain}}));
        }
    }
    return gained;
}

}  // namespace

bool isPaid(const std::string& id) {
    return paidRewards().has(id);
}

Value payOnce(const std::string& id, const std::function<bool()>& pay) {
    Value rewards = paidRewards();
    bool isComplete = rewards.has(id);
    if (!isComplete) {
        const Value before = belongings();
        isComplete = pay();
        if (isComplete) {
            rewards.set(id, gainedSince(before));
            save(rewards);
            notePaidReward(id);
        }
    }
    LocalUserProcessor& user = LocalUserProcessor::instance();
    Value answer = makeGrantAnswer(isComplete);
    user.addCommonDataToEmulatedResponse(answer);
    answer.set(PAID_REWARD_IDS_KEY, user.getUser()[PAID_REWARD_IDS_KEY]);
    User::instance().updateData(answer.clone());
    return answer.clone();
}

Value payOnce(const std::string& id, const Rewards& rewards) {
    return payOnce(id, [&rewards] {
        LocalUserProcessor::instance().applyRewards(rewards);
        return true;
    });
}

void payWhatWasLost(Value diff) {
    LocalUserProcessor& user = LocalUserProcessor::instance();
    const ValueList received = user.getUser()[PAID_REWARD_IDS_KEY].items();
    const Value paid = paidRewards();
    Value rewards = paid.clone();
    user.updateParam(PAID_REWARD_IDS_KEY, Value::list());  // those that the device has told of need no more care
    for (const auto& [id, gained] : paid.entries()) {
        if (std::ranges::count(received, Value(id)) > 0) {
            rewards.set(id, nullptr);
        } else if (gained.isList()) {
            user.applyRewards(parseRewards(gained));
            notePaidReward(id);
        }
    }
    save(rewards);
    if (const Value paidNow = user.getUser()[PAID_REWARD_IDS_KEY]; paidNow.size() > 0) {
        const Value answer = makeGrantAnswer(true).clone();
        User::instance().updateData(answer.clone());
        for (const char* key : {"currency", "boosters", "lives"}) {
            diff.set(key, answer[key]);
        }
        diff.set(PAID_REWARD_IDS_KEY, paidNow.clone());
    }
}

}  // namespace game::stand_in
