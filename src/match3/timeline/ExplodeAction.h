#pragma once

#include "match3/timeline/BaseAction.h"

namespace game::match3 {

class Explosion;
class GameCell;
class GameStone;
class StoneEffect;

/// Carries out one explosion, after the effect with which it starts: hits the stone and its cell, lets the mechanics
/// react, and queues what a bonus causes. The stone is locked from the moment the action is queued.
class ExplodeAction : public BaseAction {
public:
    explicit ExplodeAction(Explosion* explosion) : _explosion(explosion) {}

    Explosion* explosion() const { return _explosion; }

    void added() override;
    void execute() override;
    float offset() const override;

protected:
    /// Assigns the delays of the explosions that it causes.
    void initComplete() override;

private:
    bool explodeStone();
    bool isProtected(const GameStone& stone) const;
    void explodeBonus(const StoneEffect* bonus);
    void updateMechanics();
    void updateBossDamage();

    Explosion* _explosion;
    GameCell* _cell = nullptr;
};

/// An explosion that doesn't keep the cycle open on levels in the old mode.
class ExplodeNoLockAction : public ExplodeAction {
public:
    using ExplodeAction::ExplodeAction;

    bool lockCycle() const override;
};

}  // namespace game::match3
