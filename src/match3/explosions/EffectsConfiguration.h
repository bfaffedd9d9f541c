// How long the effects of explosions take.
#pragma once

#include <vector>

#include "platform/base/ClassInfo.h"

namespace game::match3 {

class ConcreteEffect;
class Explosion;
class GameField;

/// In seconds. The rules of a level wait for these times whether anybody looks or not; what is shown must last as long.
class EffectsConfiguration : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Until a square has arrived, and until a bonus that it brought goes off.
    static constexpr float SQUARE_DURATION = 1.7f;
    static constexpr float SQUARE_BONUS_DURATION = 2.25f;

    /// Until a stone that a bonus hits explodes, after the bonus itself: lines and bombs spread from cell to cell.
    float getStoneEffectDuration(const Explosion& explosion) const;
    /// Adds to the delay of each of those that belong to one match or one pair of bonuses.
    void delayChildren(const Explosion& explosion);
    /// What one of them gets; but not under a sweep of ice creams, where it goes by the others.
    float getChildExplodeDelay(const Explosion& explosion, const Explosion& child) const;
    /// From what flies to a stone until the stone explodes.
    float getStoneStartEffectDurration(const Explosion& explosion) const;
    /// Of something that happens on a cell.
    float getConcreteEffectDuration(const ConcreteEffect* effect) const;

private:
    void delaySweptChildren(const Explosion& explosion, float startDelay);

    GameField* _field = nullptr;
    std::vector<bool> _isSwept;  // by cell; kept only for its memory
};

}  // namespace game::match3
