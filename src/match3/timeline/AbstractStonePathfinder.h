// How stones fall, and new ones come in.
#pragma once

#include <vector>

#include "match3/mechanics/CycleMechanics.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class GameCell;
class GameField;
class GameStone;

/// The base path finder, with which nothing falls.
class AbstractStonePathfinder : public Object, public ICycleEndController {
public:
    // Called once the board exists, and whenever its shape has changed.

    virtual void setField(GameField*) {}
    virtual void buildTeleportsDirections() {}
    virtual void findSpawnPoint() {}
    /// Call when a stone may now fall where none could before.
    virtual void resetPrimaryDirectionsCache() {}

    /// Performs one step: each stone that can fall moves one cell, and gets the path in its movePath unless the board
    /// is headless. Returns the moved stones column by column, valid until the next step.
    virtual const std::vector<GameStone*>& findStonesPaths() { return _movedStones; }
    /// Whether something may still change in the next step although nothing moved in this one.
    virtual bool isSettling() const { return false; }
    /// Whether any cell is locked against passing stones for some steps.
    virtual bool hasSwapLockedCells() const { return false; }

    /// The cells where new stones enter, in spawn order.
    virtual const std::vector<GameCell*>& getSpawnCells() const { return _spawnCells; }
    /// The exit of a teleport for its entry, and the reverse. Null for a teleport without the other end.
    virtual GameCell* getTeleportOutCell(const GameCell* /*entry*/) const { return nullptr; }
    virtual GameCell* getTeleportInCell(const GameCell* /*exit*/) const { return nullptr; }

    /// Nothing falls while the path finder is locked or held.
    bool lock() const { return _locked || isHeld(); }
    void setLock(bool value);
    /// Explosions, shuffles and moving ground hold the stones independently: they fall when the last hold is released.
    /// A release without a hold clears the lock.
    void hold();
    void letGo();
    bool isHeld() const { return _holders > 0; }

    bool doExecuteCycleEnd(CycleEndMode, LevelStatus) override { return false; }
    CycleEndMechanicResult executeCycleEndMechanic() override { return CycleEndMechanicResult::NONE; }

protected:
    /// Stones that were falling start again from rest.
    virtual void stopStones() {}

    std::vector<GameStone*> _movedStones;
    std::vector<GameCell*> _spawnCells;

private:
    bool _locked = false;
    int _holders = 0;
};

}  // namespace game::match3
