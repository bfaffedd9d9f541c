// The clip in which the start boosters are brought in and thrown, step by step. These are shown like those of
// ViewActions.h.
#pragma once

#include <cstddef>
#include <vector>

namespace game::match3 {

class Explosion;

/// The clip comes up, with a hidden item for each kind of booster.
struct StartBoostersStartAction {
    static constexpr float DURATION = 0.5f;
    /// The clip has no room for more.
    static constexpr size_t MOST_KINDS = 3;

    /// One explosion of each kind, in the order in which they are thrown.
    std::vector<const Explosion*> kinds;
};

/// The items appear.
struct StartBoostersShowAction {
    static constexpr float DURATION = 0.5f;
};

/// The clip winds up for a throw.
struct StartBoostersCycleInAction {
    static constexpr float DURATION = 0.3f;
};

/// The item with this index is thrown: the start effects of its explosions follow in the same frame.
struct StartBoostersCycleOutAction {
    static constexpr float DURATION = 0.3f;

    size_t index;
};

struct StartBoostersEndAction {};

}  // namespace game::match3
