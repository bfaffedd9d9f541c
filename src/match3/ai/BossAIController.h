#pragma once

#include <optional>

#include "match3/board/StoneEffect.h"
#include "match3/mechanics/LevelCompleteController.h"

namespace game::match3 {

class LevelCounter;

/// Plays the moves of a boss.
class BossAIController : public Object {
public:
    virtual void update() {}
    virtual bool isBossLevel() const { return false; }
    /// What the boss has reached; null on levels without one.
    virtual LevelCounter* bossCounter() const { return nullptr; }
    /// Null on levels without one.
    virtual const Object* boss() const { return nullptr; }
    virtual const StoneCheckers& bossStoneCheckers() const { return _noGoals; }
    /// The effects of those motion stones that belong to the side whose turn it is; nothing where all belong to both.
    virtual std::optional<StoneEffectSet> currentMotionEffects() const { return {}; }

private:
    StoneCheckers _noGoals;
};

}  // namespace game::match3
