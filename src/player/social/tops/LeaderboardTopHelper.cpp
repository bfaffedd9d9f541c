/*
 * Keeps the global leaderboard, reloads it at the time the server names, and decides which reward
 * dialogs to open. A usable reply fills the cache, the player's row and the timer in
 * completeLoad(), and lets the rewards be offered once more. showLeaderboardReward() opens a
 * dialog for each reward that can be claimed, then looks for climbs in this top and in
 * GameTopHelper's. A top that has no row of the player yet is checked when its next load ends.
 */
#include "player/social/tops/LeaderboardTopHelper.h"

#include <algorithm>

#include "net/ApiConnector.h"
#include "platform/tween/Delayed.h"
#include "player/M3Repository.h"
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
    // A call during a load starts no second one, since the COMPLETE of the load under way answers
    // it too.
    if (_leaderboardCache && !isOutdated()) {
        dispatchEvent(Event(Event::COMPLETE));
    } else if (!isLoading()) {
        load();
    }
}

void LeaderboardTopHelper::clearCache() {
    _leaderboardCache.reset();
    _nextUpdate = 0;
    // Otherwise the timer of the dropped leaderboard would still start a load.
    tween::Delayed::killCallsTo(this, &LeaderboardTopHelper::update);
}

Ref<net::Method> LeaderboardTopHelper::startLoad() {
    return Methods::makeLeaderboardTop();
}

void LeaderboardTopHelper::completeLoad(const Value& reply) {
    const Value& response = reply["response"];
    const Value& entries = response["leaderboard"];
    // A missing list is accepted and gives an empty leaderboard. A list that holds anything but
    // maps is refused, which leaves the former cache and timer as they were.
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
        } else if (row.socialId == M3Repository::getInstance().socialIdOnServer()) {
            fillIn(row, M3Repository::getInstance().socialUser);
        }
    }
    parseOwnRow(response, /*takesServerName=*/true);

    _nextUpdate = 0;
    // With nextUpdate at 1000 and the server's time at 940, the reload comes after 60 seconds. A
    // time already past leaves _nextUpdate at 0, so the cache doesn't count as outdated and no new
    // timer starts.
    if (const double delay = response["nextUpdate"].asDouble() - TimeUtil::instance().serverTimeSeconds(); delay > 0) {
        _nextUpdate = response["nextUpdate"].asDouble();
        tween::Delayed::killCallsTo(this, &LeaderboardTopHelper::update);
        tween::Delayed::call(delay, this, &LeaderboardTopHelper::update);
    }
}

/// A timed reload finds no server while the connection is gone.
bool LeaderboardTopHelper::isOutdated() const {
    return _nextUpdate > 0 && TimeUtil::instance().serverTimeSeconds() >= _nextUpdate;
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
    // No list at all ends the call here, whereas an empty one still goes on to the climbs.
    if (!rewards) {
        return 0;
    }
    for (const Ref<LeaderboardRewardDialogParams>& params : *rewards) {
        openDialog(LEADERBOARD_REWARD_DIALOG, params);
    }
    // Further calls return 0 until the next usable reply clears this.
    _rewardShown = true;
    // A reward dialog opened above silences the climb in the world top, but not the one among the
    // friends.
    checkComebackLeaders(*this, _waitForWorldTop, /*announces=*/rewards->empty());
    checkComebackLeaders(GameTopHelper::getInstance(), _waitForFriendsTop, /*announces=*/true);
    return static_cast<int>(rewards->size());
}

/// Checks now if the top has the player's row, and otherwise once, when its next load has ended. A climb that has just
/// brought a reward isn't announced, then or later.
void LeaderboardTopHelper::checkComebackLeaders(TopHelper& top, Hold& waiting, bool announces) {
    waiting.release();
    if (top.userInfo()) {
        checkData(top, announces);
        return;
    }
    waiting = top.listen(Event::COMPLETE, events::Listener::closure(this, [this, &top, &waiting, announces](Event&) {
                             waiting.release();
                             checkData(top, announces);
                         }));
}

/// Announces the best of the quest's places that the player has reached with the last climb, if there is one.
void LeaderboardTopHelper::checkData(TopHelper& top, bool announces) {
    const Ref<LeaderboardQuest>& quest = M3User::instance().leaderboardQuest();
    if (!top.userInfo() || !quest || !canShowWindows()) {
        return;
    }
    // Taken even when the climb isn't to be announced, so that a later check starts from the
    // present place. While windows can't be shown, the return above leaves the climb for another
    // time.
    const int placeBefore = top.takeClimb();
    const int place = top.userInfo()->position;
    Ref<LeaderBoardTaskData> best;
    for (const Ref<LeaderBoardTaskData>& task : quest->tasks()) {
        // A climb from place 25 to 8 passes the tasks for 20 and 10, of which 10 is the best. A
        // climb from 10 to 8 doesn't pass the task for 10, because that place was already reached.
        const bool isPassed = place <= task->need && task->need < placeBefore;
        if (isPassed && (!best || task->need < best->need)) {
            best = task;
        }
    }
    if (best && announces) {
        openDialog(LEADERBOARD_REWARD_DIALOG, rewardParams(best, /*canClaim=*/false, /*friends=*/&top != this),
                   {.top = true});
    }
}

}  // namespace game::player
