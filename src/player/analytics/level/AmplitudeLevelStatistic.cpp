/*
 * Turns the state of one level attempt into the two parameter maps that go to
 * Trackers::trackAmplitude. levelStart reads the player's stock and leaves the level and the start
 * time in the shared CategoryLevels; boosterBuy and boosterUse then add up what happens, and
 * levelEnd runs the add... helpers in sequence, each appending its own group. Several helpers read
 * the player's record as it stood before this result and work out the effect themselves, so
 * levelEnd has to run before the result is written there. Nothing here resets the booster totals,
 * so they hold for one attempt per object.
 */
#include "player/analytics/level/AmplitudeLevelStatistic.h"

#include <fmt/format.h>

#include <cmath>

#include "match3/board/LevelCounter.h"
#include "match3/board/Utils.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/replay/ReplayRecorder.h"
#include "match3/statistics/CategoryLevels.h"
#include "platform/base/Numbers.h"
#include "player/M3Repository.h"
#include "player/analytics/Trackers.h"
#include "player/analytics/eventValues.h"
#include "player/analytics/vocabulary/CategoryCommon.h"
#include "player/analytics/vocabulary/CategoryProgression.h"
#include "player/config/DovizudivGameConstants.h"
#include "player/config/M3GameConfig.h"
#include "player/quests/UserQuest.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "shell/FPSCounter.h"
#include "shell/config/PlatformInfo.h"

namespace game::player {

using shell::FPSCounter;
using shell::PlatformInfo;

namespace {

/// A booster, and the parameter that is named after it.
struct BoosterParam {
    const char* param;
    const char* booster;
};

// What the player owns, sent by LevelStart. USE_PARAMS reports what was used in LevelEnd, where
// the names are partly singular, such as "Wand" for "Wands".
constexpr BoosterParam STOCK_PARAMS[] = {
    {"Wands", "wand"}, {"Paws", "paw"}, {"Move", "move"}, {"Lollipop", "lollipop"}};
// Serves both events with different meanings: levelStart sends the number in stock under these
// names, addStartBoosters sends 1 or 0 for the choice made.
constexpr BoosterParam START_BOOSTER_PARAMS[] = {
    {"ExplodeSquare", "explodeSquare"}, {"MakeSuper", "makeSuper"}, {"MakeIceCream", "makeIceCream"}};
constexpr BoosterParam USE_PARAMS[] = {{"Wand", "wand"},
                                       {"Paw", "paw"},
                                       {"Move", "move"},
                                       {"Lollipop", "lollipop"},
                                       {"Bonus_moves3", "bonusAskedMoves"},
                                       {"Bonus_moves5", "bonusMoves"}};

// The record holds the earlier attempts, so 3 recorded ones make this the 4th, and a level without
// a record is at attempt 1. Both events call this, so they agree only while the record stays
// unchanged in between.
int64_t attemptAt(int level) {
    const Ref<UserLevel> record = M3User::instance().findLevel(level);
    return int64_t{record ? record->attempts : 0} + 1;
}

bool isNewLevel(int level) {
    return level >= M3User::instance().findLastLevel();
}

// A quit counts like a loss, because only a win is exempt. The limit itself is still free: with a
// limit of 5, losing level 5 costs nothing and losing level 6 costs one life.
bool costsLife(int level, bool isWon) {
    return !isWon && level > M3GameConfig::instance().firstLevelsWithUnlimitedLife;
}

void addLives(Value& params, int level, bool isWon) {
    M3User& user = M3User::instance();
    // The stock has not been reduced for this result yet, so the lost life is taken off here; the
    // bool counts as 0 or 1. With 5 of 5 lives, a loss that costs a life gives 4, and since 4 is
    // below the maximum, FirstLifeLost is true if no level is recorded for it yet.
    const int livesLeft = user.lives().lives() - costsLife(level, isWon);
    params.set("FirstLifeLost", !isWon && user.levelFirstLifeLost < 1 && livesLeft < user.lives().maxLives());
    params.set("FirstAllLivesLost", !isWon && user.levelFirstAllLivesLost < 1 && livesLeft < 1);
    params.set("FirstTotalDie", !isWon && user.levelFirstTotalDie < 1 && livesLeft < 1);
    params.set("LivesLeft", livesLeft);
}

/// For each start booster 1 or 0: whether it was taken from the stock, earned by a video, or given by the easing.
void addStartBoosters(Value& params) {
    const auto add = [&](const std::map<std::string, bool>& chosen, const std::string& paramSuffix,
                         const std::string& boosterSuffix) {
        for (const auto& [param, booster] : START_BOOSTER_PARAMS) {
            // count() gives 1 when the key is present and 0 when it is not; the bool stored with
            // it is not read. In the "Video" round the key "makeSuper_video" sets "MakeSuperVideo"
            // to 1.
            params.set(param + paramSuffix, chosen.count(booster + boosterSuffix));
        }
    };
    const M3Repository& repository = M3Repository::getInstance();
    add(repository.selectedStartBoosters, "", "");
    add(repository.selectedStartBoosters, "Video", "_video");
    add(repository.startBoostersSimplification, "Simplification", "");
}

/// The quest has not heard of this level's result yet, so a win is counted here.
void addQuestProgress(Value& params, int level, bool isWon) {
    const Ref<UserQuest>& quest = M3User::instance().quest();
    if (!quest || !quest->available()) {
        return;
    }
    Value progress = Value::list();
    Value types = Value::list();
    bool isAllComplete = true;
    for (const Ref<QuestData>& task : quest->tasks()) {
        // Only an open "LevelQuest" task moves, and only when the level lies beyond its count, so
        // replaying an older level changes nothing.
        const bool advances = isWon && !task->completed() && task->type() == "LevelQuest" && level > task->count();
        const double count = advances ? level : task->count();
        // With a need of 40 and a count of 29, winning level 30 reports 30 / 40, which is 75. The
        // ratio is capped at 100, and a need of 0 counts as fulfilled, which also avoids the
        // division by zero.
        progress.append(task->need() > 0 ? toInt(std::min(count / task->need(), 1.0) * 100) : 100);
        types.append(task->type());
        // An advancing task is not marked completed yet, so it counts as complete when this very
        // level is the needed one: need 40 and level 40.
        isAllComplete = isAllComplete && (advances ? task->need() == level : task->completed());
    }
    params.set("QuestProgress", progress);
    params.set("QuestTasks", types);
    // The age of the quest is sent only with the result that completes the last open task, or
    // while the quest stays complete, and only if its start is known.
    if (isAllComplete && quest->added()) {
        const double seconds = TimeUtil::localTimeSeconds() - static_cast<double>(*quest->added());
        params.set("QuestCompleteDays", toInt(seconds / TimeUtil::SECONDS_IN_DAY));
    }
}

}  // namespace

const ClassInfo& AmplitudeLevelStatistic::info() {
    // Every pointer that the context fills must be listed here; a member that is left out keeps
    // its nullptr, and the methods below dereference these pointers without a check.
    static const ClassInfo info =
        ClassInfo::of<AmplitudeLevelStatistic, Object>("player.analytics.AmplitudeLevelStatistic")
            .inject(&AmplitudeLevelStatistic::_statistics)
            .inject(&AmplitudeLevelStatistic::_levelCounter)
            .inject(&AmplitudeLevelStatistic::_lcController)
            .inject(&AmplitudeLevelStatistic::_builderDO)
            .inject(&AmplitudeLevelStatistic::_replayRecorder);
    return info;
}

void AmplitudeLevelStatistic::boosterBuy(int coins, float goal) {
    _sumCoins += coins;
    // A negative value means that nothing was bought yet, so a purchase at progress 0 is kept as
    // well. Purchases at 0.3 and 0.7 leave 0.3 here, while the coins of both are summed.
    if (_goalCoins < 0) {
        _goalCoins = goal;
    }
}

void AmplitudeLevelStatistic::boosterUse(const std::string& boosterId, float goal) {
    ++_boosterList[boosterId];
    ++_countBoosters;
    // The same rule as for purchases: only the first use sets the progress.
    if (_goalBooster < 0) {
        _goalBooster = goal;
    }
}

int AmplitudeLevelStatistic::getBoosterCount(std::string_view key) const {
    // find() leaves the map unchanged, so asking for an unused booster adds no entry. The map's
    // transparent comparison lets a string_view serve as the key.
    const auto found = _boosterList.find(key);
    return found == _boosterList.end() ? 0 : found->second;
}

int AmplitudeLevelStatistic::stars() const {
    const match3::StarsDataSource& thresholds = _builderDO->starsData;
    return DovizudivGameConstants::getStar(_levelCounter->getValue("scores"), thresholds.gold, thresholds.silver,
                                           thresholds.bronze)
        .value;
}

void AmplitudeLevelStatistic::levelStart(int level) {
    // Taken once, so that LoadingTime and the stored start of the level refer to the same moment.
    // The loading time is rounded up: 2.1 seconds are sent as 3.
    const double now = TimeUtil::localTimeSeconds();
    Value params = Value::map({{"Level", level},
                               {"Location", CategoryProgression::locationOf(level)},
                               {"Attempt", attemptAt(level)},
                               {"FirstComplete", isNewLevel(level)},
                               {"PlayerProfile", User::instance().profileType()},
                               {"LoadingTime", toInt(std::ceil(now - CategoryCommon::getInstance().loaderStartTime))},
                               {"LevelVersion", _statistics->levelVersion},
                               {"AvgMapFps", FPSCounter::getInstance().avgFps()},
                               {"Coins", User::instance().currency().coins}});
    const UserBoosters& stock = M3User::instance().boosters();
    for (const auto& [param, booster] : STOCK_PARAMS) {
        params.set(param, stock.getCount(booster));
    }
    // These names come back in LevelEnd through addStartBoosters, there as 1 or 0.
    for (const auto& [param, booster] : START_BOOSTER_PARAMS) {
        params.set(param, stock.getCount(booster));
    }
    params.set("Lives", livesText());

    _statistics->currentLevel = level;
    _statistics->startLevelTime = now;
    Trackers::trackAmplitude("LevelStart", params);
}

/// The order of the parameters matters: Firebase takes only the first 25.
void AmplitudeLevelStatistic::levelEnd(int level, std::string_view result, bool isFuuu) {
    // Any text other than WIN is handled as a lost level, so LOSS and QUIT take the same branches
    // and differ only in the "Result" parameter.
    const bool isWon = result == WIN;
    // These eight parameters and the thirteen of addResult make 21, so addBoosters fills places 22
    // to 25 with PaymentUse, BoostUse, Wand and Paw. A parameter inserted before them pushes one
    // out of the first 25.
    Value params = Value::map({{"AppCode", PlatformInfo::getInstance().game},
                               {"PlatformCode", PlatformInfo::getSocialPlatform()},
                               {"AppRuntimePlatform", PlatformInfo::RUNTIME_PLATFORM},
                               {"RealSpent", decimalValue(match3::Utils::numberRoundTo(_statistics->realSpent, 2))},
                               {"SimpleCombQuantity", _statistics->simpleCombBonus},
                               {"CombineBonusQuantity", _statistics->combineBonusCount},
                               {"FailGoalMissed", _statistics->failGoalMissed},
                               {"FailCombMissed", _statistics->countCombMissed}});
    addResult(params, level, result);
    addBoosters(params);
    addCourse(params, level);
    if (isWon) {
        params.set("AvgAutoFps", FPSCounter::getInstance().autoPlayFps());
    } else {
        params.set("RequirementsMissed", _lcController->getMissedJson().toText());
    }
    addMechanics(params, isWon);
    if (!isWon) {
        params.set("FuuFactor", isFuuu);
    }
    if (costsLife(level, isWon)) {
        // Comes after addResult, where addLives has already read the levelFirst... fields, so this
        // call cannot change the values sent for this loss.
        M3User::instance().setLoseLifeInfo(level);
    }
    // Undoes what levelStart stored. The helpers that follow take the level as an argument and do
    // not depend on this field.
    _statistics->currentLevel = 0;
    addVideosAndReplay(params);
    addStartBoosters(params);
    addBoosterPurchases(params);
    addQuestProgress(params, level, isWon);
    Trackers::trackAmplitude("LevelEnd", params);
}

void AmplitudeLevelStatistic::addResult(Value& params, int level, std::string_view result) const {
    const int movesMade = _levelCounter->getValue("moves_made");
    params.set("Level", level);
    // A win is sent as 1 whatever progress was measured; otherwise the measured progress is sent.
    params.set("Goal", result == WIN ? 1.0 : decimalValue(_statistics->getProgressRound()));
    params.set("Result", result);
    params.set("Stars", stars());
    // "has_moves" is the number given for the level, not the rest: 25 given and 18 made leave 7.
    // addCourse sends the same counter as SetMoves.
    params.set("MovesLeft", _levelCounter->getValue("has_moves") - movesMade);
    params.set("NoMoves", movesMade < 1);
    params.set("LengthAttempt", FPSCounter::getInstance().seconds());
    addLives(params, level, result == WIN);
    params.set("FirstComplete", isNewLevel(level));
    params.set("Attempt", attemptAt(level));
}

void AmplitudeLevelStatistic::addBoosters(Value& params) const {
    params.set("PaymentUse", _statistics->paymentUsed);
    params.set("BoostUse", _statistics->boosterUsed);
    for (const auto& [param, booster] : USE_PARAMS) {
        params.set(param, getBoosterCount(booster));
    }
    // Without a use or a purchase the starting value goes out, so -1 in these two means "none" and
    // 0 means "at the very start".
    params.set("FirstBoost_goal", decimalValue(_goalBooster));
    params.set("FirstPayment_goal", decimalValue(_goalCoins));
    params.set("Payed", _sumCoins);
}

void AmplitudeLevelStatistic::addCourse(Value& params, int level) const {
    const std::vector<int>& availableMoves = _statistics->availableMovesList;
    params.set("Location", CategoryProgression::locationOf(level));
    params.set("Shuffles", _statistics->shuffles);
    params.set("BoostStreak", _countBoosters);
    params.set("MovesBeforeGoal", _statistics->movesBeforeGoal);
    params.set("SetMoves", _levelCounter->getValue("has_moves"));
    params.set("ActivatedZuriv", _statistics->squaresCount);
    params.set("Score", _levelCounter->getValue("scores"));
    params.set("PlayerProfile", User::instance().profileType());
    // The camera index starts at 0, so the first of three screens is sent as 1 of 3.
    params.set("ScreenNum", _statistics->currentCamera + 1);
    params.set("ScreenCount", _statistics->camerasCount);
    params.set("AvailableMovesList", Value::list(ValueList(availableMoves.begin(), availableMoves.end())));
    params.set("AvailableMovesAvg", decimalValue(_statistics->getAvailableMovesListAvg()));
    params.set("LevelVersion", _statistics->levelVersion);
    params.set("AvgLevelFps", FPSCounter::getInstance().avgFps());
}

void AmplitudeLevelStatistic::addMechanics(Value& params, bool isWon) const {
    // The swipe parameters are left out altogether on levels where none was created, so their
    // absence stands for zero.
    if (_statistics->createdSwipesCount > 0) {
        params.set("SwipesCreated", _statistics->createdSwipesCount);
        params.set("SwipesActivated", _statistics->activatedSwipesCount);
        params.set("SwipesSwiped", _statistics->swipedSwipesCount);
    }
    if (_statistics->isBossAI) {
        // Runs opposite to "Goal", which is 1 after a win: here a win is sent as 0 and a lost
        // level with the recorded progress.
        params.set("BossGoal", isWon ? 0.0 : _statistics->bossAIProgress);
    }
}

void AmplitudeLevelStatistic::addVideosAndReplay(Value& params) {
    // Reading the lot also clears it, so a watched video is reported by one LevelEnd and not again
    // by a later one. This is why the method is not const.
    if (const std::optional<std::string> lot = std::exchange(_videoLot, std::nullopt)) {
        params.set("VideoAds", *lot);
    }
    addReplayPieces(params, _replayRecorder->record());
    if (_statistics->videoAdsGenerated > 0) {
        params.set("VideoAdsGenerated", _statistics->videoAdsGenerated);
        params.set("VideoAdsClick", _statistics->videoAdsClick);
        params.set("VideoAdsViewed", _statistics->videoAdsViewed);
        params.set("VideoAdsName", _statistics->videoAdsName);
    }
}

void AmplitudeLevelStatistic::addBoosterPurchases(Value& params) const {
    for (const auto& [booster, nearMisses] : _statistics->fuuuBooster) {
        // The two lists run in parallel: every booster in fuuuBooster needs an entry in
        // goalsBooster, or at() throws, and that entry needs at least as many goals as there are
        // near-miss flags.
        const std::vector<float>& goals = _statistics->goalsBooster.at(booster);
        for (size_t index = 0; index < nearMisses.size(); ++index) {
            // Purchases are numbered from 1 for each booster, so two of "wand" give fuuu_wand_1,
            // goals_wand_1, fuuu_wand_2 and goals_wand_2.
            params.set(fmt::format("fuuu_{}_{}", booster, index + 1), static_cast<bool>(nearMisses[index]));
            params.set(fmt::format("goals_{}_{}", booster, index + 1), decimalValue(goals[index]));
        }
    }
}

}  // namespace game::player
