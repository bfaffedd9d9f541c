#pragma once

#include <string>
#include <vector>

#include "match3/ai/HeroState.h"

namespace game::board_view {

/// What a kind of character can do: its states, and which may follow which. A state that the table doesn't name is
/// unknown to the character.
struct HeroTable {
    using State = Ref<match3::StateDescription>;

    struct Transitions {
        State from;
        /// Empty for any state.
        std::vector<State> to;
    };

    /// The heroine, on levels without a boss.
    static const HeroTable& protagonist();
    /// The boss who is fought.
    static const HeroTable& antagonist();
    /// Either side of a level on which the boss plays.
    static const HeroTable& bossAI();

    bool hasState(const State& state) const;
    bool isValidTransition(const State& from, const State& to) const;
    /// The name of the animation that a state plays at a stage from 1 to 3.
    std::string animationOf(const State& state, int stage) const;

    State defaultState;
    std::vector<Transitions> transitions;
    /// Most animations are there once for each stage, with "STG1", "STG2" or "STG3" after their names.
    bool hasStages = false;
};

}  // namespace game::board_view
