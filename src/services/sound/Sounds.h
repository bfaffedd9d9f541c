#pragma once

#include <string>
#include <vector>

namespace game::services {

/// Lists of sounds, by their ids.
struct Sounds {
    Sounds() = delete;

    using Ids = std::vector<std::string>;

    /// For the first, second and further combos of a cascade.
    static const Ids COMBINATIONS;
    /// For the praise messages that a score earns.
    static const Ids NOTIFICATIONS;
    /// While one of these is playing, a boss gets no applause.
    static const Ids NO_BOSS_CLAP_SOUNDS;
    /// For each star of a won level, by its number.
    static const Ids STARS;
    /// One of them goes with the hint at stones that move by themselves.
    static const Ids MOTION_IDLE;
    /// For a gnome that breaks, by its level.
    static const Ids GNOME;

    /// Played so often that they are kept decoded: on all screens, and on the board.
    static const Ids COMMON_MOST_USED;
    static const Ids FIELD_MOST_USED;

    /// Combos count from 1. Empty where there is no sound.
    static std::string getCombinationSoundId(int index);
};

}  // namespace game::services
