#include "tools/standInServer/paidRewards.h"

#include <algorithm>
#include <cmath>

#include "player/M3Repository.h"
#include "player/billing/creditPurchase.h"
#include "player/commands/localAnswers.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/offline/paidRewardIds.h"
#include "player/offline/recordEditing.h"
#include "player/time/TimeUtil.h"
#include "player/user/User.h"

namespace game::stand_in {

using namespace player;

namespace {

/// A map from each id to what the player has gained and when, and to null once that is too long ago for any device to
/// lack it.
constexpr const char* PAID = "paidRewards";
constexpr std::ptrdiff_t REMEMBERED = 100;

/// Begins the ids of payments.
constexpr std::string_view PAYMENT = "payment ";

Value paidRewards() {
    const Value saved = M3Repository::getInstance().localDataUtil().getSavedResponse(PAID);
    return saved.isMap() ? saved.clone() : Value::map();
}

bool isListed(const std::string& id) {
    return std::ranges::count(LocalUserProcessor::instance().getUser()[PAID_REWARD_IDS_KEY].items(), Value(id)) > 0;
}

/// Saves them, and lists in the player's record those that it holds, also those that another server has paid: it would
/// pay them again when the player is back there.
void save(Value rewards) {
    std::vector<std::string> remembered;
    for (const Value& id : LocalUserProcessor::instance().getUser()[PAID_REWARD_IDS_KEY].items()) {
        if (!id.asString().empty() && !rewards.has(id.asString())) {
            remembered.push_back(id.asString());
        }
    }
    for (const auto& [id, gained] : rewards.entries()) {
        if (gained.isMap()) {
            remembered.push_back(id);
        }
    }
    Value listed = Value::list();
    for (auto id = remembered.begin(); id != remembered.end(); ++id) {
        if (remembered.end() - id <= REMEMBERED) {
            listed.append(*id);
        } else if (rewards.has(*id)) {
            rewards.set(*id, nullptr);
        }
    }
    M3Repository::getInstance().localDataUtil().updateSavedResponse(PAID, rewards);
    LocalUserProcessor::instance().updateParam(PAID_REWARD_IDS_KEY, listed);
}

/// What an upload replaces. The farm comes by a way of its own.
Value belongings() {
    M3LocalUserModule& user = M3LocalUserModule::instance();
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
    return Value::map({{"time", TimeUtil::instance().wholeServerSeconds()}, {"rewards", gained}});
}

/// Of unlimited lives, only the time that hasn't passed yet.
Rewards stillDue(const Value& gained) {
    Rewards rewards = parseRewards(gained["rewards"]);
    const int passed = TimeUtil::instance().secondsUntil(gained["time"].asInt64()) * -1;
    for (Reward& reward : rewards) {
        if (reward.name == RewardNames::UNLIMITED_LIVES) {
            reward.count = std::max(reward.count - std::max(passed, 0), 0);
        }
    }
    return rewards;
}

}  // namespace

bool isPaid(const std::string& id) {
    return isListed(id) || paidRewards().has(id);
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

Value rememberPayment(const std::string& id, const std::function<Value()>& credit) {
    const Value before = belongings();
    Value answer = credit();
    if (const Value gained = gainedSince(before); gained["rewards"].size() > 0) {
        Value rewards = paidRewards();
        rewards.set(std::string(PAYMENT) + id, gained);
        save(rewards);
    }
    return answer;
}

Value withWhatBothHavePaid(Value common, const Value& known, const Value& upload) {
    const Value rewards = paidRewards();
    for (const auto& [id, gained] : rewards.entries()) {
        const bool isPayment = id.starts_with(PAYMENT);
        const char* const list = isPayment ? CREDITED_PAYMENTS_KEY : PAID_REWARD_IDS_KEY;
        const Value listed(isPayment ? std::string_view(id).substr(PAYMENT.size()) : id);
        const auto lists = [&](const Value& record) { return std::ranges::count(record[list].items(), listed) > 0; };
        if (lists(common) || !lists(known) || !lists(upload)) {
            continue;
        }
        for (const Value& reward : gained["rewards"].items()) {
            const std::string& name = reward["name"].asString();
            if (Value counts = common.edit(name == RewardNames::COINS ? "currency" : "boosters"); counts.has(name)) {
                addToCount(counts, name, reward["count"].asInt());
            }
        }
    }
    return common;
}

void payWhatWasLost(Value diff) {
    LocalUserProcessor& user = LocalUserProcessor::instance();
    const ValueList held = user.getUser()[PAID_REWARD_IDS_KEY].items();
    ValueList payments = user.getUser()[CREDITED_PAYMENTS_KEY].items();
    Value rewards = paidRewards();
    bool isAnyLost = false;
    for (const auto& [id, gained] : rewards.entries()) {
        const std::string paymentId = id.starts_with(PAYMENT) ? id.substr(PAYMENT.size()) : "";
        if (!gained.isMap() ||
            std::ranges::count(held, Value(id)) + std::ranges::count(payments, Value(paymentId)) > 0) {
            continue;
        }
        isAnyLost = true;
        user.applyRewards(stillDue(gained));
        if (!paymentId.empty()) {
            payments.emplace_back(paymentId);
        }
    }
    save(rewards);
    if (isAnyLost) {
        user.updateParam(CREDITED_PAYMENTS_KEY, Value::list(std::move(payments)));
        const Value answer = makeGrantAnswer(true).clone();
        User::instance().updateData(answer.clone());
        for (const char* key : {"currency", "boosters", "lives"}) {
            diff.set(key, answer[key]);
        }
        for (const char* key : {PAID_REWARD_IDS_KEY, CREDITED_PAYMENTS_KEY}) {
            diff.set(key, user.getUser()[key].clone());
        }
    }
}

}  // namespace game::stand_in
