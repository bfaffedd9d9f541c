#pragma once

#include "platform/base/Value.h"

namespace game::player {

struct UserCurrency {
    /// Reads all three amounts, so one that is missing becomes 0. Anything but a map changes nothing.
    void parse(const Value& data) {
        if (data.isMap()) {
            *this = {data["coins"].asInt(), data["stars"].asInt(), data["invites"].asInt()};
        }
    }

    int coins = 0;
    int stars = 0;
    int invites = 0;
};

}  // namespace game::player
