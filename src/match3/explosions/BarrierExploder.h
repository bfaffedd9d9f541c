// Breaks the barriers beside an explosion.
#pragma once

#include "match3/board/StoneType.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class ColumnController;
class Explosion;
class ExplosionEffect;
class GameField;
class GameStone;
class GameTimeline;

/// Barriers are stones that don't match by colour, and stones under a layer. They come in four groups, each with its
/// own rules and its own bit in an explosion's barrierExploderFlag: A (1) and C (4) are what only some kinds of
/// explosions break, B (2) is what nearly all do, D (8) are flowers.
class BarrierExploder : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Checks the four neighbours of an exploding stone. The explosions of those that break are queued and become
    /// children of this explosion. Call before the stone itself is hit.
    void update(Explosion* explosion);

private:
    /// An explosion reaching one neighbour.
    struct Hit {
        Explosion* explosion;
        Explosion* root;
        const ExplosionEffect* cause;
        GameStone* neighbour;
        const StoneType* kind;  // the type that the neighbour counts as
    };

    bool mayBreak(const GameStone* neighbour) const;
    bool breaks(const Hit& hit) const;
    bool isInGroupA(const Hit& hit) const;
    bool availableColumnBarrier(const Hit& hit) const;
    bool explodedByParentExplosion(const Hit& hit) const;
    void addExplosion(const Hit& hit);

    GameField* _field = nullptr;
    ColumnController* _columnController = nullptr;
    GameTimeline* _timeline = nullptr;
    mutable unsigned _searches = 0;
};

}  // namespace game::match3
