#pragma once

#include <vector>

#include "platform/base/Object.h"

namespace game::match3 {

class Explosion;
class GameCell;
class GameStone;

/// Breaks columns.
class ColumnController : public Object {
public:
    virtual void setupSource() {}
    /// Whether a column keeps the explosion from its stone.
    virtual bool stopExplosion(Explosion*) { return false; }
    virtual void update(Explosion*) {}
    /// The stone's place became free.
    virtual void updateType(GameStone*) {}
    /// Whether the stone breaks as a piece of its cell's column. An empty stone becomes such a piece then.
    virtual bool availableExplode(GameCell*, GameStone*) { return false; }
    /// Appends the stones of all columns that the explosion's tree reaches.
    virtual void findColumn(const Explosion&, std::vector<GameStone*>&) {}
};

}  // namespace game::match3
