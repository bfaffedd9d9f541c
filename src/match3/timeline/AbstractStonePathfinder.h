// How stones fall, and new ones come in.
#pragma once

#include <vector>

#include "match3/mechanics/CycleMechanics.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class GameCell;
class GameField;
class GameStone;

/// On a board with this one, nothing falls.
class AbstractStonePathfinder : public Object, public ICycleEndController {
public:
    // When the board is there, and whenever its shape has changed.

    virtual void setField(GameField*) {}
    virtual void buildTeleportsDirections() {}
    virtual void findSpawnPoint() {}
    /// A stone may fall now where none could.
    virtual void resetPrimaryDirectionsCache() {}

    /// One step: stones that can fall are one cell further, with the way there in their movePath unless nobody looks.
    /// Column by column; good until the next step.
    virtual const std::vector<GameStone*>& findStonesPaths() { return _movedStones; }
    /// Something may still change in the next step although nothing moved in this one.
    virtual bool isSettling() const { return false; }
    /// Cells let no stone pass for some steps.
    virtual bool hasSwapLockedCells() const { return false; }

    /// Where new stones come in, in the order in which they do.
    virtual const std::vector<GameCell*>& getSpawnCells() const { return _spawnCells; }
    /// Where stones come out that fall into a teleport, and where they fell in. Null for a teleport without the other
    /// end.
    virtual GameCell* getTeleportOutCell(const GameCell* /*entry*/) const { return nullptr; }
    virtual GameCell* getTeleportInCell(const GameCell* /*exit*/) const { return nullptr; }

    /// Nothing falls while it is locked, or held by anybody.
    bool lock() const { return _locked || isHeld(); }
    void setLock(bool value);
    /// Explosions, shuffles and moving ground hold the stones, each on its own: they fall when the last lets go. Who
    /// lets go without having held takes the lock away.
    void hold();
    void letGo();
    bool isHeld() const { return _holders > 0; }

    bool doExecuteCycleEnd(CycleEndMode, LevelStatus) override { return false; }
    CycleEndMechanicResult executeCycleEndMechanic() override { return CycleEndMechanicResult::NONE; }

protected:
    /// What was falling starts anew.
    virtual void stopStones() {}

    std::vector<GameStone*> _movedStones;
    std::vector<GameCell*> _spawnCells;

private:
    bool _locked = false;
    int _holders = 0;
};

}  // namespace game::match3
