#pragma once

#include "platform/base/Value.h"

namespace game::player {

/// The player's counts of mail and of logins.
struct UserCounters {
    /// Reads the whole record from a map and raises "userUpdated". Anything else changes nothing.
    void parse(const Value& data);

    int livesSent = 0;
    int mailSent = 0;
    int mailReceived = 0;
    /// Number of days in a row on which the player has come.
    int loginSeries = 0;
    /// Whether today's bonus has been claimed.
    bool loginBonus = false;
};

}  // namespace game::player
