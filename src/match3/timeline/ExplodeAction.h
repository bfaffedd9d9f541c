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
    /// Spreads the explosions that it causes over time.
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

/// On levels in the old mode it doesn't hold the cycle.
class ExplodeNoLockAction : public ExplodeAction {
public:
    using ExplodeAction::ExplodeAction;

    bool lockCycle() const override;
};

}  // namespace game::match3
