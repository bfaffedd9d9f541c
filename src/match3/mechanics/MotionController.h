#pragma once

#include <span>

#include "match3/mechanics/CycleEndMechanicBase.h"

namespace game::match3 {

class Explosion;
class GameCell;
class GameStone;

/// Sends stones along their roads.
class MotionController : public CycleEndMechanicBase {
public:
    virtual void setupSource() {}
    virtual void update(Explosion*) {}
    /// Notes on each how much it needs energy: the smaller its antiPriority, the more.
    virtual void updateBlokedPriority(std::span<GameStone* const>) {}
    /// The cell of the motion stone that covers this one too, or null.
    virtual GameCell* cellParent(const GameCell*) const { return nullptr; }

    /// The cells that a motion stone has still before it; empty when it isn't on its road.
    static std::span<GameCell* const> getNextCells(const GameStone* stone);
    /// The first of them, or null.
    static GameCell* getNextCell(const GameStone* stone);
};

}  // namespace game::match3
