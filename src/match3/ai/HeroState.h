// What the characters beside a board do. The rules ask for a state with a HeroEvent; the character's state machine
// decides whether and when it is played.
#pragma once

#include <string>

#include "platform/base/Object.h"

namespace game::match3 {

/// One object for each state, compared by its address: several states play an animation of the same name.
class StateDescription : public Object {
public:
    struct Rules {
        /// Asked for when the animation has played once; without one, the queue decides.
        Ref<StateDescription> stateOnDestroy = nullptr;
        /// The animation loops, and the state never finishes by itself.
        bool repeat = false;
        /// A running state is interrupted only by one of the same or a higher priority.
        int priority = 0;
        /// A request that can't run now waits; otherwise it is dropped.
        bool canBeQueued = false;
    };

    StateDescription(std::string animation, Rules itsRules)
        : animationToPlay(std::move(animation)), rules(std::move(itsRules)) {}

    const std::string animationToPlay;
    const Rules rules;
};

struct HeroState {
    HeroState() = delete;

    using State = const Ref<StateDescription>;

    static State IDLE, IDLE_ACTION, SUCCESSFUL_MOVE, DAMAGE, CLICK_1, CLICK_2, CLICK_3, CHARACTER_IN, CHARACTER_OUT;
    // Towards the end of a level.
    static State LAST_5_MOVES, LAST_5_MOVES_IDLE, LAST_5_MOVES_ACION_TO_WIN, LAST_ACTION_TO_WIN;
    static State LAST_ACTION_TO_WIN_REPEAT, PLAYER_LOSE;
    // The hero collects and throws.
    static State COLLECT_ITEM, COLLECT_ITEM_IDLE, COLLECT_ITEM_FINISH, COLLECT_POSTER, COLLECT_POSTER_FINISH;
    static State PREPARE_SPAWN_BONUS, SPAWN_BONUS_IDLE, SPAWN_BONUS;
    // A boss who is fought.
    static State CHANGE_STAGE_12, CHANGE_STAGE_23;
    static State PREPARE_SPAWN_BLOCKER, BLOCKER_IDLE, SPAWN_BLOCKER, ABORT_SPAWN_BLOCKER;
    // Both sides of a level on which the boss plays.
    static State BOSS_AI_IDLE, BOSS_AI_DAMAGE, BOSS_AI_DAMAGE_IDLE, BOSS_AI_DAMAGE_OUT;
};

}  // namespace game::match3
