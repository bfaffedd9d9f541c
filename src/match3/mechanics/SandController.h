#pragma once

#include <vector>

#include "match3/mechanics/CycleStartEndMechanicBase.h"
#include "match3/mechanics/StoneUtils.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class BossFightController;
class Explosion;
class GameField;
class GameTimeline;
class LevelCounter;
class RandomGenerator;

/// After each move that hits no sand, spreads sand to one neighbouring stone. Keeps the counter "destroySand" at the
/// number of stones under sand.
class SandController : public CycleStartEndMechanicBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Called for each stone that is hit.
    void update(Explosion* explosion);
    /// Updates the number of stones under sand. Without `force` it only does so on a board that had some. The first
    /// count of a level, `onInitialise`, does no damage to a boss.
    void updateSandCount(bool force, bool onInitialise);

    void executeCycleStartMechanic() override;

protected:
    CycleEndMechanicResult internalExecuteCycleEndMechanic() override;

private:
    void fillSand();
    std::vector<FillStone> selectPotentialStonesForFill() const;

    GameField* _field = nullptr;
    GameTimeline* _timeline = nullptr;
    LevelCounter* _counter = nullptr;
    BossFightController* _bossFightController = nullptr;
    RandomGenerator* _random = nullptr;

    /// The current move has hit sand.
    bool _sandDestroyed = false;
};

}  // namespace game::match3
