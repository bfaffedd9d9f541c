#include "tools/standInServer/tournaments.h"

#include <algorithm>

#include "farm/model/config/FarmGameConfig.h"
#include "farm/model/user/FarmUser.h"
#include "player/M3Repository.h"
#include "player/offline/LocalGameManager.h"
#include "player/user/User.h"

namespace game::stand_in {

using namespace player;

namespace {

/// With the points that they have at the end of a tournament of the first league.
constexpr std::pair<const char*, int> RIVALS[] = {{"Rosa", 110}, {"Oskar", 84}, {"Vera", 67},
                                                  {"Tom", 50},   {"Greta", 38}, {"Ilya", 27},
                                                  {"Mila", 17},  {"Bruno", 9},  {"Anna", 4}};
constexpr int PARTICIPANTS = static_cast<int>(std::size(RIVALS)) + 1;
/// There are five kinds of prizes. The last one goes to all other players with points.
constexpr int PRIZES = 5;

const farm::FarmLeaguesDOManager& leagues() {
    return farm::FarmGameConfig::instance().leagues;
}

int leagueLevel() {
    return std::max(farm::FarmUser::instance().leagueLevel(), 1);
}

/// Each league's rivals have a quarter of the first league's points more than those of the league before. That costs a
/// player at most one place, and the prizes are one level higher, so nobody loses by rising.
int pointsOfRival(int finalPoints, const UserGameEvent& tournament) {
    const double length = std::max<double>(tournament.eventConfig().duration, 1);
    const double played = std::clamp(1 - tournament.timeLeft() / length, 0.0, 1.0);
    return static_cast<int>(finalPoints * played * (leagueLevel() + 3) / 4);
}

/// By how many leagues the participant in this place will rise.
int riseOf(int place) {
    const farm::FarmLeagueDO* const league = leagues().getByLevel(leagueLevel());
    if (!league) {
        return 0;
    }
    const bool rises = place * 100 <= league->upPercent * PARTICIPANTS;
    const bool falls = (PARTICIPANTS - place + 1) * 100 <= league->downPercent * PARTICIPANTS;
    return rises ? 1 : falls ? -1 : 0;
}

Value rowOf(std::string_view socialId, std::string_view name, int points, int place) {
    const int rewardPlace = std::min(place, PRIZES);
    return Value::map({{"id", place},
                       {"socialId", socialId},
                       {"user", name},
                       {"totalScore", points},
                       {"position", place},
                       {"rewardPlace", rewardPlace},
                       {"rewardLevel", PRIZES - rewardPlace + leagueLevel()},
                       {"rewardLeague", riseOf(place)}});
}

}  // namespace

Value tournamentTop(const UserGameEvent& tournament) {
    const int own = tournament.firstCounter() ? tournament.firstCounter()->value : 0;
    bool isPlayerListed = false;
    Value rows = Value::list();
    const auto addPlayer = [&] {
        const std::string& socialId = M3Repository::getInstance().socialUser.userId;
        Value row = rowOf(socialId, User::instance().customName(), own, static_cast<int>(rows.size()) + 1);
        if (own == 0) {  // who takes no part wins and loses nothing
            row.set("rewardPlace", 0);
            row.set("rewardLevel", 0);
            row.set("rewardLeague", 0);
        }
        rows.append(row);
        isPlayerListed = true;
    };
    for (const auto& [name, finalPoints] : RIVALS) {
        const int points = pointsOfRival(finalPoints, tournament);
        if (!isPlayerListed && own > 0 && own >= points) {
            addPlayer();
        }
        rows.append(rowOf(name, name, points, static_cast<int>(rows.size()) + 1));
    }
    if (!isPlayerListed) {
        addPlayer();
    }
    return Value::map({{"leaderboard", rows}});
}

Value playersLeague() {
    return Value::map({{"leagueLevel", leagueLevel()}});
}

void changeLeague(const UserGameEvent& tournament) {
    const int level = leagueLevel() + (tournament.leaderboardMe() ? tournament.leaderboardMe()->rewardLeague : 0);
    const Value change = Value::map({{"builder", Value::map({{"leagueLevel", level}})}});
    LocalGameManager::getInstance().updateFromResponse(Value::map({{"response", change}}));
    User::instance().updateData(change);
}

}  // namespace game::stand_in
