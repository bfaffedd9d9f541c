/*
 * Moves one run of a live event between its saved record and memory, and answers for its time,
 * levels and leaderboard. The record carries the end time and leaderboard id on top of what
 * UserTask writes, while the leaderboard entries and the last played level live in memory only.
 * Progress and completion leave as commands built from this object.
 */
#include "player/events/UserGameEvent.h"

#include "net/ApiConnector.h"
#include "player/commands/EventCommands.h"
#include "player/time/TimeUtil.h"

namespace game::player {

void UserGameEvent::parse(const Value& record) {
    UserTask::parse(record);
    _endTime = record["endTime"].asInt64();
    _lbId = record["lbId"].asString();
    _completed = false;
}

Value UserGameEvent::toDictionary() const {
    Value record = UserTask::toDictionary();
    record.set("endTime", _endTime);
    // A run without a leaderboard id gets a default Value here instead of an empty string.
    record.set("lbId", _lbId.empty() ? Value() : Value(_lbId));
    return record;
}

Ref<UserGameEvent> UserGameEvent::clone() const {
    const Ref<UserGameEvent> copy = make<UserGameEvent>(_manager, std::static_pointer_cast<GameEventData>(config));
    copy->parse(toDictionary());
    // The record doesn't hold the leaderboard, so it has to be copied separately after parse().
    copy->_leaderboardUsers = _leaderboardUsers;
    copy->_leaderboardMe = _leaderboardMe;
    return copy;
}

void UserGameEvent::sendProgress() {
    net::ApiConnector::getInstance().call(make<MethodEventProgress>(*this));
}

Ref<net::Method> UserGameEvent::makeCompleteCommand() {
    return make<MethodEventComplete>(*this);
}

int UserGameEvent::timeLeft() const {
    return _endTime < 1 ? 0 : TimeUtil::instance().secondsUntil(_endTime);
}

UserGameEvent::LevelResult UserGameEvent::getLocationLevelResult(int levelIndex) const {
    // With 3 levels done, indexes 0 to 2 are won whatever was played last. Index 3 shows the last
    // result only if it was the level played.
    if (levelIndex < getLocationCurrentLevelIndex()) {
        return LevelResult::Won;
    }
    return levelIndex == _lastPlayedLevelIndex ? _lastPlayedLevelResult : LevelResult::None;
}

void UserGameEvent::setLevelResult(int levelIndex, LevelResult result) {
    _lastPlayedLevelIndex = levelIndex;
    _lastPlayedLevelResult = result;
}

void UserGameEvent::updateLeaderboardData(const Value& response, std::string_view currentSocialID) {
    // A response without a list keeps the old entries, whereas an empty list clears them.
    if (!response["leaderboard"].isList()) {
        return;
    }
    _leaderboardUsers.clear();
    for (const Value& entry : response["leaderboard"].items()) {
        _leaderboardUsers.push_back({entry["id"].asInt(), entry["socialId"].asString(), entry["socialType"].asString(),
                                     entry["user"].asString(), entry["totalScore"].asInt(), entry["position"].asInt(),
                                     entry["rewardPlace"].asInt(), entry["rewardLeague"].asInt(),
                                     entry["photoUrl"].asString(), entry["rewardLevel"].asInt()});
        if (_leaderboardUsers.back().socialId == currentSocialID) {
            // This is a copy, so clearing the list on the next update doesn't touch it.
            _leaderboardMe = _leaderboardUsers.back();
        }
    }
}

}  // namespace game::player
