#pragma once

#include <string_view>

namespace game::player {

/// Reports the steps of the start, to find out where new players are lost.
struct CategoryInitialization {
    CategoryInitialization() = delete;

    /// Sent only in the player's first session, with the seconds since the preloader started.
    static void sendEvent(std::string_view event);
};

}  // namespace game::player
