// What there is to be seen of motion stones; see ViewActions.h. Levels in the old mode wait for none of it.
#pragma once

#include <string>

namespace game::match3 {

class Direction;
class GameCell;
class GameStone;

/// What a motion stone plays, by a PlayAnimationAction, when it takes the energy that hit it.
inline constexpr const char* MOTION_STONE_COLLECT = "motion_stone_collect";

/// One step. The two stones have changed places already.
struct MotionMoveActionView {
    static constexpr bool LOCKS_OLD_CYCLE = false;

    float getDuration() const {
        return typeLine == "_start" ? 0.5f : typeLine == "_line" ? 0.34f : typeLine == "_end" ? 0.47f : 0.67f;
    }

    GameStone* motionStone;
    GameStone* nextStone;
    const Direction* direction;
    /// See MotionSwap.
    std::string typeLine;
};

/// The stone moves to the middle of the portal on its cell within `duration`, and then into it.
struct MotionPortalInAction {
    static constexpr bool LOCKS_OLD_CYCLE = false;

    GameStone* motionStone;
    const GameCell* portal;
    float duration;
};

/// The exit shows the stone coming out, which takes `duration`. The stone itself is hidden meanwhile.
struct MotionPortalOutAction {
    static constexpr bool LOCKS_OLD_CYCLE = false;

    const GameStone* motionStone;
    const GameCell* portal;
    float duration;
};

/// The stone has entered a finish cell, whose clip shows it from now on.
struct MotionFinishViewAction {
    static constexpr bool LOCKS_OLD_CYCLE = false;

    const GameStone* motionStone;
    const GameCell* finish;
    const Direction* direction;
};

/// A stone that was pushed onto a portal is gone, without an explosion.
struct MotionSwallowViewAction {
    static constexpr bool LOCKS_OLD_CYCLE = false;

    const GameStone* stone;
};

}  // namespace game::match3
