// Stones that travel along roads.
#pragma once

#include <span>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "match3/generation/Area.h"
#include "match3/mechanics/CycleEndMechanicBase.h"
#include "match3/mechanics/motion/MotionMoveStyle.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class ActionsFactory;
class CameraController;
class Direction;
class Explosion;
class FieldTable;
class GameCell;
class GameField;
class GameStone;
class GameTimeline;
class LevelCounter;
class StoneCounter;
struct FieldBuilderDO;
struct MotionStoneInfo;

/// Plans the steps of motion stones; a MotionMove then takes them on the timeline.
///
/// A motion stone's level is the number of road cells that it has not been granted yet. Only keys, energy and boosters
/// can hit it, and each hit grants one step. A road ends in a finish cell, where the stone explodes as a collected
/// goal, or in a portal, which carries it to the exit with the same id and onto that exit's road. Blockers and portals
/// that still need keys bar the way, and the steps that it couldn't take are lost.
class MotionController : public CycleEndMechanicBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Prepares roads, portals and motion stones. What is impossible about a road is logged and left out.
    void setupSource();
    /// Collects the motion stones anew, for a cloned board whose stones were replaced.
    void updateMotionStones();

    /// Called for every stone that is hit, when it has lost its level.
    void update(Explosion* explosion);
    void cameraWasChanged() override {}

    /// The portal, finish or other motion cell that covers a cell, which may be that cell itself; else null.
    GameCell* cellParent(const GameCell* cell) const;
    /// The road cells in the active area that any motion stone has still before it.
    std::vector<GameCell*> getForwardCells() const;
    /// Notes on each motion stone how much use it has for energy: the smaller its antiPriority, the more.
    void updateBlokedPriority(std::span<GameStone* const> stones) const;

    /// The ends of cycles since the last reset. The hints use it to play a waiting stone's sound now and then.
    int getCycleWithoutMove() const { return _cycleWithoutMove; }
    void resetCycleWithoutMove() { _cycleWithoutMove = 0; }

    // For MotionMove.

    /// The stone that keeps a motion stone from entering a cell just now; null for none.
    GameStone* lockMotionCell(const GameCell* cell, const GameStone* motion) const;
    /// Whether it gives up waiting for that stone.
    static bool stopWait(const MotionStoneInfo& motion, const GameStone* lock);
    /// Lets the entry that leads to an exit take the next stone.
    void unlockPortalIn(const GameCell* portalOut) const;
    /// Counts the steps that were taken and plans the next ones. With `reset`, steps that were granted but not taken
    /// are lost.
    void completeMotion(GameStone* stone, bool reset);

    /// What a portal covers: from its cell to the neighbour in a direction, or only its cell without one.
    static Area createArea(int posX, int posY, const Direction* direction);
    /// Whether a finish or a portal lies on the cell. Unlike cellParent(), it can be asked before setupSource().
    static bool isCovered(const FieldTable& table, const GameCell* cell);
    /// The direction of a step between two cells. If it has none of the wanted directions, it counts as LEFT or RIGHT.
    static const Direction* getDirection(const GameCell* from, const GameCell* to, bool diagonalsAvailable);
    /// The cells that a motion stone still has ahead of it; empty when it isn't on its road.
    static std::span<GameCell* const> getNextCells(const GameStone* stone);
    /// The first of those cells, or null.
    static GameCell* getNextCell(const GameStone* stone);

    const MotionMoveStyle* moveStyle = &MotionMoveStyle::LINED;

protected:
    /// Stones that wait in a portal try to come out.
    CycleEndMechanicResult internalExecuteCycleEndMechanic() override;

private:
    enum class Cause { NONE, EXPLODED, IN_PORTAL };

    void updateCellRoad(GameCell* cell) const;
    void cutPortalLoop(GameCell* portalOut) const;
    void placeMotionStone(GameCell* cell);
    void coverCell(GameCell* cell, GameCell* owner);
    GameCell* findPortalOut(const GameCell* portalIn) const;
    int getMotionPath(std::span<GameCell* const> path) const;

    void updateMotion(GameStone* stone, Cause cause);
    void updateSwaps(GameStone* stone, Cause cause);
    void planStep(MotionStoneInfo& motion, GameCell* current, GameCell* next, Cause cause);
    void addSwap(MotionStoneInfo& motion, GameCell* current, GameCell* next, const char* motionType) const;
    void bookSteps(GameStone* stone);
    void addSteps(std::string_view counter, const GameStone* stone, int steps) const;

    GameCell* getPositionCell(const GameStone* stone) const;
    bool inActiveArea(const GameCell* cell) const;
    bool isLockPortal(const GameCell* cell) const;
    bool roadFree(GameCell* nextCell) const;
    int getForwardCount(const GameStone* stone) const;

    GameField* _field = nullptr;
    GameTimeline* _gameTimeline = nullptr;
    FieldBuilderDO* _builderDO = nullptr;
    CameraController* _cameraController = nullptr;
    StoneCounter* _stoneCounter = nullptr;
    LevelCounter* _counter = nullptr;
    ActionsFactory* _level = nullptr;

    std::unordered_map<const GameCell*, GameCell*> _cells;  // see cellParent()
    std::vector<GameStone*> _motions;
    int _cycleWithoutMove = 0;
};

}  // namespace game::match3
