#pragma once

#include "player/user/UserTutorialParams.h"

namespace game::player {

/// The "tutorial" entry of the player's record.
struct UserTutorial {
    /// A map without "params" sets only the step. Anything but a map changes nothing.
    void parse(const Value& data) {
        if (data.isMap()) {
            step = data["step"].asInt();
            params.parse(data["params"]);
        }
    }

    void clear() {
        step = 0;
        params.clear();
    }

    int step = 0;
    UserTutorialParams params;
};

}  // namespace game::player
