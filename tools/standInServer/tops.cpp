/*
 * Ranks the player among made-up friends, whose levels and stars follow from the days since a
 * stored start. The saved response under TOPS holds that start, the place before this run and the
 * latest place. noteStartInTops() has to come before the run's first topByStars(), which
 * overwrites the latest place. The quest's tasks are judged by the same place and paid through
 * payOnce().
 */
#include "tools/standInServer/tops.h"

#include <algorithm>

#include "devtools/packedLevelDifficulty.h"
#include "match3/levels/LocationManager.h"
#include "platform/base/Json.h"
#include "player/M3Repository.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "tools/standInServer/paidRewards.h"

namespace game::stand_in {

using namespace player;

namespace {

struct Friend {
    const char* id;
    int firstLevel;  // on which the friend was when the player began
    int avgScore;
};
// Has to stay in descending order of firstLevel: topByStars() lists the friends in this order and
// inserts the player by place.
constexpr Friend FRIENDS[] = {{MADE_UP_FRIENDS[0], 60, 24'000},
                              {MADE_UP_FRIENDS[1], 30, 12'000},
                              {MADE_UP_FRIENDS[2], 20, 8'000},
                              {MADE_UP_FRIENDS[3], 15, 6'000}};

constexpr const char* TOPS = "tops";

services::LocalDataUtil& database() {
    return M3Repository::getInstance().localDataUtil();
}

// Without a stored start, today is the default, so the friend is still on firstLevel. A clock set
// back counts as no days, and the last existing level is the limit.
int levelOf(const Friend& each) {
    const int64_t today = TimeUtil::instance().beginOfDay();
    const int days = TimeUtil::daysBetween(database().getSavedResponse(TOPS)["begin"].asInt64(today), today);
    return std::min(each.firstLevel + std::max(days, 0),
                    match3::LocationManager::getInstance().getLastExistingLocation()->levelEnd());
}

int starsOf(const Friend& each) {
    return levelOf(each) * 5 / 2;
}

// Ties go to the friends. With 75 stars on the first day the player is third, as Rosa has 150 and
// Tom 75.
int placeByStars() {
    const int own = M3User::instance().starsCount();
    return 1 + static_cast<int>(
                   std::ranges::count_if(FRIENDS, [own](const Friend& other) { return starsOf(other) >= own; }));
}

std::string leaderboardRewardId(const Value& taskId) {
    return "leaderboard " + taskId.toText();
}

Value rankedQuest() {
    Value quest = *readJson(R"({"tasks": [
        {"id": 1, "need": 1, "rewards": [{"name": "coins", "count": 500}, {"name": "wand", "count": 2}]},
        {"id": 2, "need": 3, "rewards": [{"name": "coins", "count": 200}, {"name": "paw", "count": 1}]},
        {"id": 3, "need": 10, "rewards": [{"name": "coins", "count": 100}]}]})");
    for (Value& task : quest.edit("tasks").editItems()) {
        // `need` is the lowest place that still counts: place 3 completes tasks 2 and 3, but not
        // 1.
        task.set("completed", placeByStars() <= task["need"].asInt());
        task.set("rewarded", isPaid(leaderboardRewardId(task["id"])));
    }
    return quest;
}

}  // namespace

void noteStartInTops() {
    const Value last = database().getSavedResponse(TOPS);
    const int place = placeByStars();
    // `begin` is kept from the first run, or the friends would fall back to their first levels. On
    // that run `before` equals `now`, so no change is told.
    database().updateSavedResponse(TOPS,
                                   Value::map({{"begin", last["begin"].asInt64(TimeUtil::instance().beginOfDay())},
                                               {"before", last["now"].asInt(place)},
                                               {"now", place}}));
}

Value topByStars(const ServerPlayer& player) {
    constexpr int SECONDS_TO_NEXT_UPDATE = 120;
    Value rows = Value::list();
    const auto add = [&rows](const std::string& socialId, const char* name, int level, int avgScore, int stars) {
        rows.append(Value::map({{"socialId", socialId},
                                {"user", name},
                                {"position", static_cast<int>(rows.size()) + 1},
                                {"maxLevel", level},
                                {"avgScore", avgScore},
                                {"totalStars", stars}}));
    };
    const int place = placeByStars();
    const auto addPlayer = [&] {
        add(M3Repository::getInstance().socialUser.userId, "", player.lastLevel(), M3User::instance().avgScore(),
            M3User::instance().starsCount());
    };
    for (const Friend& each : FRIENDS) {
        // True at most once, since the player's own row takes the count past the place. Behind all
        // friends it is never true, hence the check after the loop.
        if (std::ssize(rows.items()) + 1 == place) {
            addPlayer();
        }
        add(each.id, each.id, levelOf(each), each.avgScore, starsOf(each));
    }
    if (place > std::ssize(FRIENDS)) {
        addPlayer();
    }

    // `before` stays, so each answer of a run compares with the same place: rising from 4 to 2
    // gives 2.
    Value places = database().getSavedResponse(TOPS).clone();
    places.set("now", place);
    database().updateSavedResponse(TOPS, places);
    return Value::map({{"friends", rows},
                       {"leaderboard", rows},
                       {"userInfo", rows[static_cast<size_t>(place) - 1]},
                       {"positionChanges", places["before"].asInt(place) - place},
                       {"nextUpdate", TimeUtil::instance().wholeServerSeconds() + SECONDS_TO_NEXT_UPDATE}});
}

/// The scores lie between two stars and well above three.
Value levelTop(int level) {
    const match3::StarsDataSource stars = devtools::packedLevelStars(level);
    Value rows = Value::list();
    for (const Friend& each : FRIENDS) {
        if (level < levelOf(each)) {
            // Fixed for each friend and level, from 0 to 10: 0 gives the silver mark, 5 the gold
            // one, and 10 lies as far above gold as silver lies below.
            const int luck = (level * 7 + each.firstLevel) % 11;
            rows.append(
                Value::map({{"socialId", each.id}, {"scores", stars.silver + (stars.gold - stars.silver) * luck / 5}}));
        }
    }
    const auto scoreOf = [](const Value& row) { return row["scores"].asInt(); };
    std::ranges::sort(rows.editItems(), std::greater(), scoreOf);
    return Value::map({{"friends", rows}});
}

Value leaderboardQuest(const ServerPlayer& player) {
    constexpr int FIRST_RANKED_LEVEL = 16;
    return player.lastLevel() >= FIRST_RANKED_LEVEL ? rankedQuest() : Value::map({{"tasks", Value::list()}});
}

Value claimLeaderboardReward(const Value& taskId) {
    const Value quest = rankedQuest();
    // The place at the time of the claim decides. A task already rewarded isn't refused, as
    // payOnce() repeats its answer without paying again.
    for (const Value& task : quest["tasks"].items()) {
        if (task["id"] == taskId && task["completed"].asBool()) {
            return payOnce(leaderboardRewardId(task["id"]), parseRewards(task["rewards"]));
        }
    }
    throw std::runtime_error("no reward is due");
}

}  // namespace game::stand_in
