#pragma once

#include <vector>

#include "match3/mechanics/CycleMechanics.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class CycleLimit;
class Explosion;
class GameField;
class GameStone;
class GameTimeline;
struct FieldBuilderDO;

/// Sets off the bombs that were hit, when all else has come to rest. On levels in the old mode it is called between two
/// falls.
class DelayedExploderController : public Object, public ICycleEndController {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    bool doExecuteCycleEnd(CycleEndMode mode, LevelStatus) override;
    CycleEndMechanicResult executeCycleEndMechanic() override {
        return explodeDelayed() ? CycleEndMechanicResult::BREAK : CycleEndMechanicResult::NONE;
    }

    /// Returns false if no bomb is waiting.
    bool explodeDelayed();

private:
    Explosion* explodeDelayedStone(GameStone* stone);

    GameField* _field = nullptr;
    GameTimeline* _timeline = nullptr;
    FieldBuilderDO* _fieldBuilderDo = nullptr;
    CycleLimit* _limit = nullptr;
    std::vector<GameStone*> _selectedStones;
};

}  // namespace game::match3
