#pragma once

#include <unordered_map>

#include "match3/board/Direction.h"
#include "match3/timeline/AbstractStonePathfinder.h"

namespace game::match3 {

class GeneratorContainer;
class RandomGenerator;
struct FieldBuilderDO;

/// The first and the last of the cells through which a stone falls on its way.
struct FallThrough {
    GameCell* first = nullptr;
    GameCell* last = nullptr;

    /// Adds the next cell, going backwards from the exit to the start.
    void add(GameCell* cell) {
        first = cell;
        last = last ? last : cell;
    }
};

/// Straight falls go before diagonal ones: a stone slides only into a cell that no straight fall can ever reach. Stones
/// fall through holes, flowers and wolves without a stop, and through teleports. Where their path leads in a circle,
/// they come to rest after one round.
class StepStonePathFinder : public AbstractStonePathfinder {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void setField(GameField* field) override { _field = field; }
    void buildTeleportsDirections() override;
    void findSpawnPoint() override;
    void resetPrimaryDirectionsCache() override { _updatePrimaryDirs = _hasNewWays = true; }

    const std::vector<GameStone*>& findStonesPaths() override;
    bool isSettling() const override { return _isSettling; }
    bool hasSwapLockedCells() const override { return _hasSwapLockedCells; }

    GameCell* getTeleportOutCell(const GameCell* entry) const override;
    GameCell* getTeleportInCell(const GameCell* exit) const override;

    bool doExecuteCycleEnd(CycleEndMode, LevelStatus) override { return true; }
    CycleEndMechanicResult executeCycleEndMechanic() override;

protected:
    void stopStones() override;

private:
    void look();
    bool canAnyMove() const;
    void analizePrimaryAvaliableCells();
    void unlockPrimaryCells(GameCell* from);
    void moveByPrimaryTrajection();

    bool moveNextPrimary(GameCell* cell);
    bool moveNextSecondary(GameCell* cell);
    GameCell* getExitCell(GameCell* fallThrough, FallThrough& path);
    bool canMakeRoom(GameCell* cell);
    bool canEnter(const GameStone* stone, GameCell* cell);
    GameCell* primaryNeighbour(const GameCell* cell) const;
    GameCell* neighbour(const GameCell* cell, const Direction* direction) const;
    GameCell* slideNeighbour(const GameCell* cell, const Direction* diagonal) const;
    void swap(GameCell* from, GameCell* to, const FallThrough& path, bool isTeleport = false);

    void spawnStones();
    bool spawnAt(GameCell* cell);
    void generateStone(GameCell* cell, GameCell* target, const FallThrough& path = {});
    void updateUniqueForSpawnedStone(GameStone* stone, Position spawn);
    Position predictionEnd(Position place) const;
    GameCell* availableSelect(const GameCell* cell, const Direction* direction) const;

    void addPoint(GameStone* stone, Position place, const Direction* gravity, bool fallThu = false) const;
    void addFallThrough(GameStone* stone, const FallThrough& path) const;
    bool isActive(Position place) const;

    /// The cell's index in column-major lists.
    size_t indexOf(const GameCell* cell) const;

    FieldBuilderDO* _fieldBuilderDo = nullptr;
    GeneratorContainer* _generator = nullptr;
    RandomGenerator* _random = nullptr;
    GameField* _field = nullptr;

    std::vector<GameCell*> _allCells;
    std::unordered_map<int, Position> _teleportSteps;  // from the entry to the exit

    std::vector<GameStone*> _stonesToMove;
    std::vector<GameStone*> _stonesFinished;
    /// For each cell that stones fall through, the step in which it was found to be a dead end, or is being examined.
    std::vector<unsigned> _deadEnds;
    unsigned _step = 0;

    /// The stones that have fallen out of each cell since the last explosion, or since the board changed its shape.
    std::vector<std::vector<const GameStone*>> _passed;
    bool _hasNewWays = false;
    std::vector<GameCell*> _freeCells;
    /// Whether stones can enter a cell from somewhere other than its neighbours.
    bool _hasDetours = false;
    bool _updatePrimaryDirs = true;
    /// Each step that moved anything is followed by one that looks at the stones in the opposite order.
    bool _reverseSearch = false;
    bool _hasSwapLockedCells = false;
    bool _isSettling = false;
};

/// The variant for the cloned board, on which nothing falls.
class CloneStonePathFinder : public StepStonePathFinder {
public:
    void resetPrimaryDirectionsCache() override {}
    void findSpawnPoint() override {}
    const std::vector<GameStone*>& findStonesPaths() override { return _movedStones; }
    bool doExecuteCycleEnd(CycleEndMode, LevelStatus) override { return false; }
    CycleEndMechanicResult executeCycleEndMechanic() override { return CycleEndMechanicResult::NONE; }
};

}  // namespace game::match3
