#pragma once

#include "match3/mechanics/CycleMechanics.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class AbstractStonePathfinder;
class CombinationsCleanController;
class GameTimeline;
struct FieldBuilderDO;

/// On levels in the old mode, stones don't fall while anything explodes: at the end of the cycle they fall, then what
/// matches explodes, and so on until nothing is left to do. Only then do the other mechanics have their turns.
class MechanicModeController : public Object, public ICycleStartController, public ICycleEndController {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    bool doExecuteCycleStart(CycleMode, LevelStatus) override;
    void executeCycleStartMechanic() override;
    bool doExecuteCycleEnd(CycleEndMode, LevelStatus) override;
    CycleEndMechanicResult executeCycleEndMechanic() override;

    /// In the usual mode, the first explosion of a level lets the stones fall that were held since the start.
    void releaseFallStoneLock();

private:
    void initialise();

    FieldBuilderDO* _fieldBuilderDo = nullptr;
    GameTimeline* _timeline = nullptr;
    CombinationsCleanController* _combinationClean = nullptr;
    AbstractStonePathfinder* _fallController = nullptr;
    bool _releasedOnStart = false;
};

}  // namespace game::match3
