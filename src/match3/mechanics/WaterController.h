#pragma once

#include <vector>

#include "match3/mechanics/CycleStartEndMechanicBase.h"

namespace game::match3 {

class AbstractStonePathfinder;
class BossFightController;
class Explosion;
class GameField;
class GameStone;
class GameTimeline;
class LevelCounter;
class RandomGenerator;
class StoneCounter;

/// After every move in which no water was cleared, water floods one neighbouring stone. Where deep water (level 2) is
/// in sight, one shallow water also deepens, or two when nothing could be flooded.
class WaterController : public CycleStartEndMechanicBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Writes the number of waters on the board to the counters. Without `force` it does nothing once all water is
    /// gone. The first count of a level, `onInitialise`, does no damage to a boss.
    void updateWaterCount(bool force = false, bool onInitialise = false);
    /// Called for every stone that is hit.
    void update(Explosion* explosion);

    void executeCycleStartMechanic() override;

protected:
    CycleEndMechanicResult internalExecuteCycleEndMechanic() override;

private:
    using Stones = std::vector<GameStone*>;

    /// Returns the stones that were deepened or flooded.
    Stones fillWater();
    /// A stone that touches two waters is listed twice, and so is twice as likely to be flooded.
    Stones selectPotentialStonesForFill() const;
    /// Takes a random stone out of the list; null when it is empty.
    GameStone* takeRandom(Stones& stones) const;
    void destroyInks(const Stones& stones) const;

    GameField* _field = nullptr;
    GameTimeline* _timeline = nullptr;
    LevelCounter* _counter = nullptr;
    BossFightController* _bossFightController = nullptr;
    StoneCounter* _stoneCounter = nullptr;
    AbstractStonePathfinder* _fallController = nullptr;
    RandomGenerator* _random = nullptr;

    bool _waterDestroyed = false;
    /// The count that was last written to the counters.
    int _waterCount = 0;
};

}  // namespace game::match3
