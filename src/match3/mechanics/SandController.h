#pragma once

#include <vector>

#include "match3/mechanics/CycleStartEndMechanicBase.h"
#include "match3/mechanics/StoneUtils.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class Explosion;
class GameField;
class GameTimeline;

/// After each move that hits no sand, spreads sand to one neighbouring stone. Keeps the counter "destroySand" at the
/// number of stones under sand.
class SandController : public CycleStartEndMechanicBase {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// For each stone that was hit.
    void update(Explosion* explosion);
    /// Counts the sand anew; without force only on a board that has some. With onInitialise no boss feels it.
    void updateSandCount(bool force, bool onInitialise);

    void executeCycleStartMechanic() override;

protected:
    CycleEndMechanicResult internalExecuteCycleEndMechanic() override;

private:
    void fillSand();
    std::vector<FillStone> selectPotentialStonesForFill() const;

    GameField* _field = nullptr;
    GameTimeline* _timeline = nullptr;

    /// The current move has hit sand.
    bool _sandDestroyed = false;
};

}  // namespace game::match3
