#pragma once

#include <array>
#include <string_view>

namespace game::match3 {

/// How the player is shown to arrive in a location of the map.
struct Transition {
    std::string_view name;
    bool showGranny;
    /// Whether a vehicle brings the player.
    bool isTransport;

    static const std::array<Transition, 6> LIST;

    /// Null for a name that isn't in the list.
    static const Transition* getByName(std::string_view name) {
        for (const Transition& transition : LIST) {
            if (transition.name == name) {
                return &transition;
            }
        }
        return nullptr;
    }
};

inline constexpr std::array<Transition, 6> Transition::LIST = {{
    {"none", false, false},
    {"granny", true, false},
    {"sub", true, true},
    {"train", true, true},
    {"bleep", true, true},
    {"car", true, true},
}};

}  // namespace game::match3
