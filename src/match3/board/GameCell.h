// One square of a board.
#pragma once

#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "match3/board/CellSnapshot.h"
#include "match3/board/CellState.h"

namespace game::match3 {

class ConcreteEffect;
class GameStone;

/// Lives in its board's arena; holds at most one stone, and the layers and marks that mechanics put on the square
/// itself.
class GameCell : public CellState, public CellLayout {
public:
    GameCell(int posX, int posY) : _posX(posX), _posY(posY) {}
    GameCell(const GameCell&) = delete;
    GameCell& operator=(const GameCell&) = delete;

    int posX() const { return _posX; }
    int posY() const { return _posY; }
    Position position() const { return {_posX, _posY}; }
    void setPosition(int posX, int posY);

    GameStone* getStone() const { return _stone; }
    /// Returns the previous stone. The stone's own position isn't updated.
    GameStone* putStone(GameStone* value) { return std::exchange(_stone, value); }

    /// Takes one layer off: ink, then puddle, then ice, then a key of a portal. Null when there was none.
    const ConcreteEffect* explode();

    /// The direction in which stones fall out of the cell.
    const Direction* getDirection() const { return _fallDirection; }
    void setDirection(const Direction* direction) { _fallDirection = direction; }

    void setTeleportIn(int value) { teleportInId = value; }
    void setTeleportOut(int value) { teleportOutId = value; }

    // Saved states of the cell and its stone, the newest last. An empty reason matches any.
    const CellSnapshot& snapshotStashPush(std::string reasonName);
    /// Restores the newest snapshot and removes it; returns false if there is none.
    bool snapshotStashPop(std::string_view reasonName = {});
    bool isSnapshotStashExist(std::string_view reasonName = {}) const;

    bool isPlatform() const { return platformData; }
    bool platformOrUnion() const { return platformData || platformUnion; }
    bool isConveyor() const { return conveyorData; }
    bool isColumn() const { return columnData; }
    /// Whether its column still stands.
    bool workColumn() const { return columnData && isColumnStanding(); }
    bool hasIce() const { return iceLevel > 0; }
    bool hasPuddle() const { return puddleLevel > 0; }
    bool hasInk() const { return inkLevel > 0; }
    bool hasDrop() const { return dropData; }
    bool hasSwapblocks() const;
    bool swapBlocked(const Direction* direction) const;
    bool isGhostSpawn() const { return ghostSpawn > 0; }
    /// Whether a ghost may appear here now.
    bool isAvailableForGhost() const;
    bool isMirror() const { return mirror; }
    bool isTeleportIn() const { return teleportInId > 0; }
    bool isTeleportOut() const { return teleportOutId > 0; }
    bool isClimb() const { return climb; }
    bool isClinch() const { return clinchId > 0; }
    bool isRoad() const { return roadType > 0; }
    bool isMotion() const { return motionData; }
    bool isLockMotion() const { return motionData && isMotionLocked(); }
    /// The sum of the ice, ink and puddle levels.
    int getBlokersLevel() const;

    /// Belongs to a cloned board.
    bool isClone = false;

private:
    bool isColumnStanding() const;
    bool isMotionLocked() const;
    size_t findSnapshot(std::string_view reasonName) const;

    int _posX;
    int _posY;
    GameStone* _stone = nullptr;
    std::vector<CellSnapshot> _snapshotStash;
};

}  // namespace game::match3
