// What there is to be seen of motion stones; see ViewActions.h. Levels in the old mode wait for none of it.
#pragma once

#include <string>

namespace game::match3 {

class Direction;
class GameCell;
class GameStone;

/// The stone plays an animation where it stands, after those that it was asked for before.
struct MotionAnimationViewAction {
    static constexpr bool LOCKS_OLD_CYCLE = false;

    enum class Kind {
        /// It takes the energy that hit it.
        EAT,
        /// It bumps into what bars its way.
        BLOCKER,
    };

    const GameStone* motionStone;
    Kind kind;
    /// Of the bump.
    const Direction* direction = nullptr;
};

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

/// The stone goes into the portal on whose cell it stands, or comes out of it. It is hidden meanwhile.
struct MotionPortalViewAction {
    static constexpr bool LOCKS_OLD_CYCLE = false;

    const GameStone* motionStone;
    const GameCell* portal;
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
