#pragma once

#include "match3/mechanics/CycleMechanics.h"
#include "platform/base/Object.h"

namespace game::match3 {

/// A mechanic that answers to moves: one of the player's or of a boss's arms it, and it has one turn at the end of the
/// cycle. Boosters and all else that begins a cycle leave it alone.
class CycleStartEndMechanicBase : public Object, public ICycleStartController, public ICycleEndController {
public:
    bool doExecuteCycleStart(CycleMode mode, LevelStatus levelState) override {
        return levelState == LevelStatus::PLAYING && _canExecute &&
               (mode == CycleMode::USER_MOVE || mode == CycleMode::BOSS_MOVE);
    }
    void executeCycleStartMechanic() override { _executeCycleEnd = true; }

    bool doExecuteCycleEnd(CycleEndMode, LevelStatus) override { return _executeCycleEnd; }
    CycleEndMechanicResult executeCycleEndMechanic() override {
        _executeCycleEnd = false;
        return internalExecuteCycleEndMechanic();
    }
    void cameraWasChanged() override { _executeCycleEnd = false; }

    bool canExecute() const { return _canExecute; }

protected:
    /// Its turn. It may arm itself again.
    virtual CycleEndMechanicResult internalExecuteCycleEndMechanic() { return CycleEndMechanicResult::NONE; }

    /// Armed.
    bool _executeCycleEnd = false;
    /// The level uses the mechanic.
    bool _canExecute = false;
};

}  // namespace game::match3
