// Bonuses that fly to their targets before these explode.
#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class Explosion;
class GameStone;

/// Starts the flight of keys and energy.
class TweenExplodeStartAction : public BaseAction {
public:
    explicit TweenExplodeStartAction(Explosion* explosion) : _explosion(explosion) {}

    void execute() override;

private:
    Explosion* _explosion;
};

/// Starts the flight of squares, with any bonus that they carry.
class SquareExplodeStartAction : public BaseAction {
public:
    explicit SquareExplodeStartAction(Explosion* explosion) : _explosion(explosion) {}

    void execute() override;

private:
    Explosion* _explosion;
};

/// Runs when a square has arrived: whatever stands in the cell by then explodes.
class SquareExplodeFinishAction : public BaseAction {
public:
    explicit SquareExplodeFinishAction(Explosion* targetExplosion) : _targetExplosion(targetExplosion) {}

    bool lockCycle() const override;
    void execute() override;

private:
    GameStone* findTarget() const;

    Explosion* _targetExplosion;
};

}  // namespace game::match3
