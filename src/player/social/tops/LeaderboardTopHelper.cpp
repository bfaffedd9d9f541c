#include "player/social/tops/LeaderboardTopHelper.h"

#include <algorithm>

#include "net/ApiConnector.h"
#include "platform/tween/Delayed.h"
#include "player/commands/Methods.h"
#include "player/dialogs/openDialog.h"
#include "player/quests/LeaderboardQuest.h"
#include "player/social/SocialApi.h"
#include "player/social/tops/GameTopHelper.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "services/storage/LocalData.h"
#include "shell/config/ApplicationConfig.h"
#include "shell/states/StateIds.h"

namespace game::player {

using events::Event;

namespace {

/// Takes from the social network what the server has left out.
void fillIn(LeaderboardUser& row, const shell::SocialUser& user) {
    row.name = row.name.empty() ? user.getFullName() : row.name;
    row.photo = row.photo.empty() ? user.photo : row.photo;
}

bool canShowWindows() {
    return findDialogManager() && !findDialogManager()->lockedShow() &&
           shell::Repository::getInstance()->getCurrentStateName() == shell::StateIds::MAP;
}

Ref<LeaderboardRewardDialogParams> rewardParams(const Ref<LeaderBoardTaskData>& task, bool canClaim, bool friends) {
    const auto params = make<LeaderboardRewardDialogParams>();
    params->data = task;
    params->reward = canClaim;
    params->friends = friends;
    return params;
}

bool areRewardsDisabled() {
    return shell::ApplicationConfig::getInstance().isAdmin() &&
           services::LocalData::getInstance().getString("leaderboard_reward_disabled") == "disabled";
}

}  // namespace

LeaderboardTopHelper& LeaderboardTopHelper::getInstance() {
    return context::AppContext::get<LeaderboardTopHelper>();
}

// Loading.

void LeaderboardTopHelper::leaderboard() {
    if (_leaderboardCache) {
        dispatchEvent(Event(Event::COMPLETE));
    } else if (!isLoading()) {
        load();
    }
}

void LeaderboardTopHelper::clearCache() {
    _leaderboardCache.reset();
    tween::Delayed::killCallsTo(this, &LeaderboardTopHelper::update);
}

Ref<net::Method> LeaderboardTopHelper::startLoad() {
    return Methods::makeLeaderboardTop();
}

void LeaderboardTopHelper::completeLoad(const Value& reply) {
    const Value& response = reply["response"];
    const Value& entries = response["leaderboard"];
    if (!response.isMap() || !(entries.isNull() || entries.isList()) ||
        !std::ranges::all_of(entries.items(), &Value::isMap)) {
        return;
    }
    _rewardShown = false;
    _leaderboardCache.emplace();
    for (const Value& entry : entries.items()) {
        LeaderboardUser& row = _leaderboardCache->emplace_back(parseRow(entry));
        if (const auto known = SocialApi::getInstance().getFriendInfo(row.socialId); known && known->inGame) {
            fillIn(row, *known);
        } else if (row.socialId == shell::ApplicationConfig::getInstance().socialId()) {
            fillIn(row, shell::Repository::getInstance()->socialUser);
        }
    }
    parseOwnRow(response, /*takesServerName=*/true);

    if (const double delay = response["nextUpdate"].asDouble() - TimeUtil::instance().serverTimeMs() / 1000;
        delay > 0) {
        tween::Delayed::call(delay, this, &LeaderboardTopHelper::update);
    }
}

// The leaderboard quest.

std::optional<std::vector<Ref<LeaderboardRewardDialogParams>>> LeaderboardTopHelper::leaderboardRewards() const {
    const Ref<LeaderboardQuest>& quest = M3User::instance().leaderboardQuest();
    if (!net::ApiConnector::getInstance().online() || areRewardsDisabled() || !quest || _rewardShown) {
        return std::nullopt;
    }
    std::vector<Ref<LeaderboardRewardDialogParams>> rewards;
    for (const Ref<LeaderBoardTaskData>& task : quest->tasks()) {
        if (task->completed && !task->rewarded) {
            rewards.push_back(rewardParams(task, /*canClaim=*/true, /*friends=*/false));
        }
    }
    return rewards;
}

int LeaderboardTopHelper::showLeaderboardReward() {
    const auto rewards = leaderboardRewards();
    if (!rewards) {
        return 0;
    }
    for (const Ref<LeaderboardRewardDialogParams>& params : *rewards) {
        openDialog(LEADERBOARD_REWARD_DIALOG, params);
    }
    _rewardShown = true;
    if (rewards->empty()) {
        checkComebackLeaders(*this, _waitForWorldTop);
    }
    checkComebackLeaders(GameTopHelper::getInstance(), _waitForFriendsTop);
    return static_cast<int>(rewards->size());
}

/// Checks now if the top has the player's row, and otherwise once, when its next load has ended.
void LeaderboardTopHelper::checkComebackLeaders(TopHelper& top, Hold& waiting) {
    const bool friends = &top != this;
    waiting.release();
    if (top.userInfo()) {
        checkData(top, friends);
        return;
    }
    waiting = top.listen(Event::COMPLETE, events::Listener::closure(this, [&top, &waiting, friends](Event&) {
                             waiting.release();
                             checkData(top, friends);
                         }));
}

/// Announces the best of the quest's places that the player has reached with the last climb, if there is one.
void LeaderboardTopHelper::checkData(const TopHelper& top, bool friends) {
    const Ref<LeaderboardQuest>& quest = M3User::instance().leaderboardQuest();
    if (!top.userInfo() || !quest || !canShowWindows()) {
        return;
    }
    const int64_t position = top.userInfo()->position;
    Ref<LeaderBoardTaskData> best;
    for (const Ref<LeaderBoardTaskData>& task : quest->tasks()) {
        const bool isPassed = position <= task->need && task->need < position + top.positionChanges();
        if (isPassed && (!best || task->need < best->need)) {
            best = task;
        }
    }
    if (best) {
        openDialog(LEADERBOARD_REWARD_DIALOG, rewardParams(best, /*canClaim=*/false, friends), {.top = true});
    }
}

}  // namespace game::player
