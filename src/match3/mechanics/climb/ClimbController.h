// Climbing stones: where they appear, how they step, and what it costs when one gets out.
#pragma once

#include <span>
#include <unordered_set>
#include <vector>

#include "match3/mechanics/CycleStartEndMechanicBase.h"
#include "match3/mechanics/climb/ClimbViewActions.h"
#include "platform/base/OrderedMap.h"

namespace game::match3 {

class Explosion;
class GameCell;
class GameField;
class GameTimeline;
class GeneratorContainer;
class LevelCounter;
class MotionController;
class RandomGenerator;
class StoneCounter;
struct FieldBuilderDO;

/// At the end of each move, climbers that stand on an exit fly off and cost the player moves, the others take one step
/// against gravity, and stones at the spawn cells become new climbers when the generators have one due.
class ClimbController : public CycleStartEndMechanicBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    ClimbController() { _canExecute = true; }

    /// Builds cells() from the board.
    void setupSource();
    /// Switches a climb cell on again, and makes the climbers that are due.
    void activateCell(GameCell* cell);
    /// The stones that these explosions' children spawned don't climb until the next call.
    void update(std::span<Explosion* const> explosions);

    /// Maps each active climb cell, and each cell of its area, to that climb cell.
    const OrderedMap<const GameCell*, GameCell*>& cells() const { return _cells; }

protected:
    CycleEndMechanicResult internalExecuteCycleEndMechanic() override;

private:
    using Stones = std::vector<GameStone*>;

    // The three steps of a turn. Each returns whether it queued anything.
    /// Takes those that leave out of the list.
    bool flyOff(Stones& climbers);
    bool climb(const Stones& climbers);
    bool spawnClimbers();

    /// Switches off the spawn cells in the line below an exit.
    void desproySpawns(const GameCell* end);
    /// The cell ahead of a climber, beyond holes and chests; null when there is none.
    GameCell* getRoadCell(const GameCell* from) const;
    bool availableMove(const GameCell* cell) const;
    /// For each spawn cell, one cell of its area whose stone could become a climber.
    std::vector<GameCell*> getSpawnCells() const;

    FieldBuilderDO* _builderDO = nullptr;
    GameField* _field = nullptr;
    GameTimeline* _gameTimeline = nullptr;
    MotionController* _motionController = nullptr;
    LevelCounter* _counter = nullptr;
    GeneratorContainer* _generator = nullptr;
    StoneCounter* _stoneCounter = nullptr;
    RandomGenerator* _random = nullptr;

    OrderedMap<const GameCell*, GameCell*> _cells;
    std::unordered_set<const GameStone*> _ignore;
};

}  // namespace game::match3
