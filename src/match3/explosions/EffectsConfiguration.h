// How long the effects of explosions take.
#pragma once

#include <vector>

#include "platform/base/ClassInfo.h"

namespace game::match3 {

class ConcreteEffect;
class Explosion;
class GameField;

/// In seconds. The rules of a level wait for these times with or without a view; the animations must last as long.
class EffectsConfiguration : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// The time until a square has arrived, and until a bonus that it carries explodes.
    static constexpr float SQUARE_DURATION = 1.7f;
    static constexpr float SQUARE_BONUS_DURATION = 2.25f;

    /// The delay between a bonus's explosion and that of a stone it hits: lines and bombs spread from cell to cell.
    float getStoneEffectDuration(const Explosion& explosion) const;
    /// Adds to the delay of each child explosion of one match or one pair of bonuses.
    void delayChildren(const Explosion& explosion);
    /// The delay of one child; not for a sweep of ice creams, where it depends on the other children.
    float getChildExplodeDelay(const Explosion& explosion, const Explosion& child) const;
    /// The duration of the start effect: the time from something flying to a stone until the stone explodes.
    float getStoneStartEffectDurration(const Explosion& explosion) const;
    /// The duration of an effect on a cell.
    float getConcreteEffectDuration(const ConcreteEffect* effect) const;

private:
    void delaySweptChildren(const Explosion& explosion, float startDelay);

    GameField* _field = nullptr;
    std::vector<bool> _isSwept;  // by cell; a member only to reuse its memory
};

}  // namespace game::match3
