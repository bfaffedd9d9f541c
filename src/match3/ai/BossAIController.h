#pragma once

#include <optional>

#include "match3/board/StoneEffect.h"
#include "match3/mechanics/CycleStartEndMechanicBase.h"
#include "match3/mechanics/LevelCompleteController.h"

namespace game::match3 {

class Explosion;
class LevelCounter;

/// Plays the moves of a boss.
class BossAIController : public CycleStartEndMechanicBase {
public:
    virtual void update() {}
    virtual bool isBossLevel() const { return false; }
    /// What the boss has reached; null on levels without one.
    virtual LevelCounter* bossCounter() const { return nullptr; }
    /// The player has made a move.
    virtual void userMarchAction() {}
    virtual void bossDamage(Explosion*) {}
    /// The player's turn again, whatever the boss was about to do.
    virtual void returnToUserControl() {}
    /// Null on levels without one.
    virtual const Object* boss() const { return nullptr; }
    virtual const StoneCheckers& bossStoneCheckers() const { return _noGoals; }
    /// The goals of the player, and those of the boss.
    virtual LevelRequirements userReq() const { return {}; }
    virtual LevelRequirements bossReq() const { return {}; }
    /// The effects of those motion stones that belong to the side whose turn it is; nothing where all belong to both.
    virtual std::optional<StoneEffectSet> currentMotionEffects() const { return {}; }

private:
    StoneCheckers _noGoals;
};

}  // namespace game::match3
