#include "player/commands/LevelCommands.h"

#include <fmt/format.h>

#include <ctime>

#include "match3/levels/LevelsManager.h"
#include "match3/levels/LocationManager.h"
#include "match3/statistics/CategoryLevels.h"
#include "net/ApiConnector.h"
#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"
#include "player/analytics/Trackers.h"
#include "player/config/M3GameConfig.h"
#include "player/events/GameEventsManager.h"
#include "player/farm/Farm.h"
#include "player/offline/InterruptedLevel.h"
#include "player/offline/LocalGameManager.h"
#include "player/offline/LocalSyncProcessor.h"
#include "player/offline/LocalUserProcessor.h"
#include "player/offline/M3LocalLevelsProcessor.h"
#include "player/offline/M3LocalSyncModule.h"
#include "player/offline/M3LocalUserModule.h"
#include "player/offline/recordEditing.h"
#include "player/quests/QuestManager.h"
#include "player/rewards/RewardManager.h"
#include "player/time/TimeUtil.h"
#include "player/user/M3User.h"
#include "player/user/User.h"
#include "shell/config/ApplicationConfig.h"

namespace game::player {

using match3::LevelsManager;

namespace {

match3::LocationManager& locationTable() {
    return match3::LocationManager::getInstance();
}

/// Adds "eventName" for a level of a live event's location.
void addEventData(Value& params, std::string_view commandTitle) {
    const int level = params["lv"].asInt();
    const auto location = locationTable().getLocationFromLevel(level, true);
    if (!location || !location->isEvent) {
        return;
    }
    const auto event = User::instance().events().getLocationEventByLocationId(location->location, /*onlyActive=*/false);
    if (!event) {
        Cc::error(
            fmt::format("{} (event) has no event for level {}, location {}", commandTitle, level, location->location));
        return;
    }
    if (event->finished()) {
        Cc::error(
            fmt::format("{} (event) can't find event among active! location = {}", commandTitle, location->location));
    }
    params.set("eventName", event->name());
}

/// A loss in a live event's location may take earlier levels back.
void rollBackEventLocation(Value& reply, const Value& params) {
    if (!params.has("eventName")) {
        return;
    }
    const int level = params["lv"].asInt();
    const Value changed = M3LocalLevelsProcessor::instance().resetEventLocation(
        *locationTable().getLocationFromLevel(level), params["eventName"].asString(), level);
    if (changed.isList()) {
        reply.set("changedLv", changed);
    }
}

Value markUnsent(Value record) {
    if (record.isMap()) {
        record.set(NumberedRecords::NEED_SYNC, true);
    }
    return record;
}

void trackLocationComplete(int locationId) {
    const Ref<UserLocation> location = M3User::instance().findLocation(locationId);
    std::tm added{};
    added.tm_isdst = -1;
    const bool hasDate = location && strptime(location->added.c_str(), "%Y-%m-%d", &added);
    const double seconds =
        hasDate ? TimeUtil::instance().serverTimeSeconds() - static_cast<double>(std::mktime(&added)) : 0;
    const double days = seconds / TimeUtil::SECONDS_IN_DAY;
    Trackers::trackAmplitude("LocationComplete", Value::map({{"Number", locationId}, {"LocationLength", toInt(days)}}));
}

}  // namespace

// level.begin

MethodLevelBegin::MethodLevelBegin(int level, int testAB, bool addLevel, bool sendLevel, bool isEventLevel,
                                   int64_t eventEndTime)
    : Method("level.begin",
             {{"lv", level},
              {"testAB", testAB},
              {"addLevel", addLevel},
              {"sendLevel", sendLevel},
              {"isEventLevel", isEventLevel},
              {"eventEndTime", eventEndTime}},
             {.customResponse = true}) {
    addEventData(_params, "LevelBegin");
}

Value MethodLevelBegin::emulateServerResponse() {
    if (!std::exchange(_changedLocalData, true)) {
        beginLocally();
    }
    return _params["sendLevel"].asBool() ? Value() : makeResponse(Value::map());
}

void MethodLevelBegin::beginLocally() {
    M3LocalUserModule& user = M3LocalUserModule::instance();
    M3LocalLevelsProcessor& levels = M3LocalLevelsProcessor::instance();
    const int level = _params["lv"].asInt();
    user.forgetInterruptedLevel();
    if (M3GameConfig::instance().firstLevelsWithUnlimitedLife < M3User::instance().findLastLevel() &&
        !user.hasUnlimitedLives()) {
        user.removeLife();
    }
    const auto location = locationTable().getLocationFromLevel(level);
    const Value record = levels.findLevel(level);
    if (!isOnline() && level == location->levelBegin() && record["completed"] != 1 && record["attempts"].asInt() == 0) {
        Trackers::trackAmplitude("LocationStart", Value::map({{"Number", location->location}}));
    }
    levels.incrementLevelTries(level);
    levels.updateLevelEventInfo(level, _params["isEventLevel"].asBool(), _params["eventEndTime"].asInt());
    levels.setNeedSync(level, true);
}

void MethodLevelBegin::checkServerResponse(Value& /*reply*/) {
    // The reply may come seconds later. If another level command is queued by then, the level stays marked for the
    // upload, because the mark may stand for a result that hasn't reached the server.
    const auto isQueued = [](const char* name) { return api().hasMethod(name, true); };
    if (!isQueued("level.begin") && !isQueued("level.end") && !isQueued("level.close")) {
        M3LocalLevelsProcessor::instance().setNeedSync(_params["lv"].asInt(), false);
    }
}

// level.end

MethodLevelEnd::MethodLevelEnd(int level, int scores, int star, bool completed, int loseAttempts, int freezeAttempts,
                               int difficulty, const match3::CategoryLevels* statistics)
    : Method("level.end", {{"lv", level}, {"scores", scores}, {"star", star}, {"completed", completed}}),
      _level(level),
      _difficulty(difficulty) {
    signParams({"lv", "scores", "star", "completed"});
    _params.set("testAB", shell::ApplicationConfig::getInstance().testAB());
    _params.set("simpleCombCount", statistics ? statistics->simpleCombBonus : 0);
    _params.set("combineBonusCount", statistics ? statistics->combineBonusCount : 0);
    _params.set("failGoalMissed", statistics ? statistics->failGoalMissed : 0);
    _params.set("failCombMissed", statistics ? statistics->countCombMissed : 0);
    _params.set("loseAttempts", loseAttempts);
    _params.set("freezeAttempts", freezeAttempts);
    _params.set("activeEffect", nullptr);
    addEventData(_params, "LevelEnd");
    // The end of a level closes the quests' reporting period. Their counts have gone out with "quest.progress".
    for (const Ref<QuestData>& task : QuestManager::getInstance().getPostLevelItems()) {
        task->retrieveData();
    }
}

Value MethodLevelEnd::emulateServerResponse() {
    if (!std::exchange(_changedLocalData, true)) {
        _cachedResponse = endLocally();
    } else if (!isOnline()) {
        Cc::logch("Emulate", "Using cached response for level.end ");
    }
    return answerWhenOffline(_cachedResponse);
}

Value MethodLevelEnd::endLocally() {
    M3LocalLevelsProcessor& levels = M3LocalLevelsProcessor::instance();
    const bool isWon = _params["completed"].asBool();
    const int stars = _params["star"].asInt();
    levels.createLevel(_level);  // a win may run ahead of this player: one from the console, or from another device
    const bool wasCompleted = levels.findLevel(_level)["completed"] == 1;
    const int oldStars = levels.findLevel(_level)["star"].asInt();

    Value reply = Value::map({{"specialOffer", Value::list()}, {"chest", nullptr}, {"quest", nullptr}});
    reply.set("ended", levels.updateLevelParams(_level, isWon, _params["scores"].asInt(), stars,
                                                _params["loseAttempts"].asInt(), _params["freezeAttempts"].asInt()));
    if (isWon) {
        LocalUserProcessor::instance().setStars(levels.getTotalStars());
        openWhatFollows(reply, *locationTable().getLocationFromLevel(_level), wasCompleted);
        if (stars > oldStars) {
            rewardNewStars(stars - oldStars);
        }
    } else {
        rollBackEventLocation(reply, _params);
    }
    M3LocalUserModule::instance().checkReservedLives(!isWon);
    if (isWon) {
        M3LocalUserModule::instance().returnLifeOfInterruptedLevel();
    }
    LocalUserProcessor::instance().addCommonDataToEmulatedResponse(reply);
    InterruptedLevel::instance().forgetWin();
    LocalGameManager::getInstance().flush();  // the player sees the result next, and the game may be killed then
    return reply;
}

/// The next level, the bonus location, and after a location's last level its rewards and the next location.
void MethodLevelEnd::openWhatFollows(Value& reply, const match3::LocationData& location, bool wasCompleted) const {
    M3LocalLevelsProcessor& levels = M3LocalLevelsProcessor::instance();
    M3LocalLocationsProcessor& locations = M3LocalUserModule::instance().locationProcessor();
    const bool isRegular = !LevelsManager::isBonusLevel(_level);
    const bool isLast = _level == location.levelEnd();

    if (!isLast || isRegular) {
        reply.set("openedLv", levels.openNextLevel(_level));
    }
    if (const Value bonus = isRegular ? locations.tryOpenBonusLocation(location.location) : Value(); bonus.isMap()) {
        Cc::logch("Emulate", fmt::format("Open bonus location {}", location.numBonusLocation));
        const Value firstLevel =
            levels.createLevel(locationTable().getLocationById(location.numBonusLocation)->levelBegin());
        reply.set("rewardBonusLocation", Value::map({{"location", bonus}, {"level", firstLevel}}));
        reply.set("openedBonusLv", firstLevel);
    }
    if (!isLast || LevelsManager::isEventLevel(_level)) {
        return;
    }
    locations.createLocation(location.location);
    markUnsent(locations.completeLocation(location.location));
    if (const Rewards rewards = parseRewards(location.rewards); !wasCompleted && location.isBonus && !rewards.empty()) {
        Value records = Value::list();
        for (const Reward& reward : rewards) {
            records.append(reward.toHash());
        }
        reply.set("bonusRewards", records);
        LocalUserProcessor::instance().applyRewards(rewards);
    }
    if (isRegular) {
        Cc::logch("Emulate", fmt::format("Open location {}", location.location));
        reply.set("rewardLocation", Value::map({{"location", markUnsent(locations.openNextLocation(location.location))},
                                                {"level", reply["openedLv"]}}));
    }
    if (!wasCompleted && !isOnline()) {
        trackLocationComplete(location.location);
    }
}

void MethodLevelEnd::rewardNewStars(int newStars) {
    const char* action = _difficulty == 1 ? "completeHard" : _difficulty == 2 ? "completeSuperHard" : "completeRegular";
    _farmSync = RewardManager::getInstance().processDrop(M3GameConfig::instance().defaultLevelReward, action, newStars);
    if (_farmSync) {
        Farm::getInstance().incrementSync();
    }
}

void MethodLevelEnd::checkServerResponse(Value& reply) {
    if (_farmSync) {
        Farm::getInstance().decrementSync();
    }
    Value response = reply.edit("response");
    // The reply gets the device's farm, with this level's reward and the changes that a running farm sync holds back.
    if (const Value& farm = _cachedResponse["builder"]; farm.isMap() && response.isMap()) {
        mergeEntries(farm.clone(), mapAt(response, "builder"));
    }
    // The reply's record has replaced the device's. If it is damaged, it must not take back the win that it answers.
    const bool isWon = _params["completed"].asBool();
    const Value received = response.edit("ended");
    const bool hasWin = received["level"] == _level && received["completed"].asInt() != 0 &&
                        received["star"].asInt() >= _params["star"].asInt();
    if (isWon && received.isMap() && !hasWin) {
        response.set("ended", M3LocalLevelsProcessor::instance().updateLevelParams(
                                  _level, true, _params["scores"].asInt(), _params["star"].asInt(),
                                  _params["loseAttempts"].asInt(), _params["freezeAttempts"].asInt()));
    }
    // The server may know a lost level as won on another device.
    const Value ended(response["ended"]);
    if (!LevelsManager::isBonusLevel(_level) && !isWon && !response.has("openedLv") &&
        ended["completed"].asInt() != 0) {
        M3LocalLevelsProcessor& levels = M3LocalLevelsProcessor::instance();
        levels.updateLevelParams(_level, true, ended["scores"].asInt(), ended["star"].asInt(),
                                 _params["loseAttempts"].asInt(), _params["freezeAttempts"].asInt());
        response.set("openedLv", levels.openNextLevel(_level));
    }
    // While an upload is still due, the records keep their marks, which tell what the upload must contain.
    if (ended.isMap() && !LocalSyncProcessor::instance().needSync()) {
        M3LocalSyncModule::instance().makeLevelsAndLocationsSynced();
    }
}

// The other commands.

MethodLevelClose::MethodLevelClose(int level, int loseAttempts, int freezeAttempts)
    : Method("level.close", {{"lv", level}, {"loseAttempts", loseAttempts}, {"freezeAttempts", freezeAttempts}}) {
    addEventData(_params, "LevelClose");
}

Value MethodLevelClose::emulateServerResponse() {
    Value reply = Value::map();
    M3LocalUserModule::instance().checkReservedLives(true);
    M3LocalUserModule::instance().addCommonDataToEmulatedResponse(reply);
    reply.set("ended", M3LocalLevelsProcessor::instance().updateLevelParams(_params["lv"].asInt(), false, 0, 0,
                                                                            _params["loseAttempts"].asInt(),
                                                                            _params["freezeAttempts"].asInt()));
    rollBackEventLocation(reply, _params);
    return makeResponse(reply);
}

/// Stores the index, so that the results of the level keep it, but leaves the answer to the server.
Value MethodLevelBoosterSimplification::emulateServerResponse() {
    M3LocalLevelsProcessor::instance().setIndexByBoosters(_params["lv"].asInt(), _params["indexByBoosters"].asInt());
    return {};
}

Value MethodLevelBooster::emulateServerResponse() {
    M3LocalUserModule& user = M3LocalUserModule::instance();
    user.useBooster(_params["booster"].asString(), _params["count"].asInt());
    return makeResponse(Value::map({{"changed", true}, {"boosters", user.getBoosters()}}));
}

MethodLevelTop::MethodLevelTop(std::string_view network, int level, const std::vector<std::string>& friends)
    : Method("level.top", {{"network", network}, {"lv", level}, {"friends", fmt::to_string(fmt::join(friends, ","))}},
             {.maxTries = 5, .customResponse = true}) {}

Value MethodLevelTop::emulateServerResponse() {
    return answerWhenOffline(Value::map({{"friends", Value::list()}}));
}

}  // namespace game::player
