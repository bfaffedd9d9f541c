/*
 * Overwrites the counters from one map, a missing entry becoming 0 or false, and raises the event
 * last so that listeners read new values.
 */
#include "player/user/UserCounters.h"

#include "player/M3Repository.h"

namespace game::player {

void UserCounters::parse(const Value& data) {
    if (!data.isMap()) {
        return;
    }
    livesSent = data["livesSent"].asInt();
    mailSent = data["mailSent"].asInt();
    mailReceived = data["mailReceived"].asInt();
    loginSeries = data["loginSeries"].asInt();
    loginBonus = data["loginBonus"].asBool();
    M3Repository::getInstance().dispatchUserUpdate();
}

}  // namespace game::player
