// The commands of the daily bonus, of locations and of quests.
#pragma once

#include <optional>

#include "net/Method.h"

namespace game::player {

class MethodGetDailyBonusInfo : public net::Method {
public:
    MethodGetDailyBonusInfo() : Method("user.getDailyBonusInfo", {}, {.maxTries = 5}) {}

private:
    Value emulateServerResponse() override { return answerWhenOffline(Value::map({{"current", -1}})); }
};

/// Where today has no bonus, the answer has "completed": false and nothing is sent.
class MethodClaimDailyBonusReward : public net::Method {
public:
    MethodClaimDailyBonusReward() : Method("user.claimBonusReward", {}, {.versionCheck = false}) {}

private:
    Value emulateServerResponse() override;
};

struct MethodRemoveUnlimitedLives : net::Method {
    MethodRemoveUnlimitedLives() : Method("user.removeUnlimitedLives") {}
};

struct MethodLocationBuy : net::Method {
    explicit MethodLocationBuy(int locationId) : Method("location.buy", {{"location", locationId}}) {}
};

class MethodLocationCatShowed : public net::Method {
public:
    explicit MethodLocationCatShowed(int locationId)
        : Method("location.catShowed", {{"location", locationId}}, {.maxTries = 5, .delayed = true}) {}

private:
    Value emulateServerResponse() override;
    void checkServerResponse(Value& reply) override;
};

class MethodClaimMailBoxReward : public net::Method {
public:
    explicit MethodClaimMailBoxReward(int location)
        : Method("location.claimMailBoxRewards", {{"location", location}}) {}

private:
    Value emulateServerResponse() override;
};

/// Never sent from a phone.
class MethodQuestProgress : public net::Method {
public:
    MethodQuestProgress(int taskId, int count, bool delayed)
        : Method("quest.progress", {{"taskId", taskId}, {"count", count}},
                 {.delayed = delayed, .customResponse = true}) {}

private:
    Value emulateServerResponse() override;
};

struct MethodQuestClaimReward : net::Method {
    explicit MethodQuestClaimReward(const std::optional<std::string>& type = {})
        : Method("quest.claimReward", {}, {.customResponse = !type}) {
        addParamIf(type.has_value(), "type", type.value_or(""));
    }
};

struct MethodQuestCompleteSocial : net::Method {
    explicit MethodQuestCompleteSocial(std::string_view stepName)
        : Method("quest.completeSocial", {{"name", stepName}}) {}
};

/// Marks the task of the leaderboard quest as rewarded at once.
struct MethodQuestTaskClaimReward : net::Method {
    explicit MethodQuestTaskClaimReward(int taskId);
};

struct MethodFinishInviteTasks : net::Method {
    explicit MethodFinishInviteTasks(std::string_view friendSocialId)
        : Method("quest.addCompletedInviteFriendTask", {{"friendSocialId", friendSocialId}}) {}
};

}  // namespace game::player
