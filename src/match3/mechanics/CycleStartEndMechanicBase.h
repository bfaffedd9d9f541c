#pragma once

#include "match3/mechanics/CycleMechanics.h"
#include "platform/base/Object.h"

namespace game::match3 {

/// A mechanic that reacts to moves: a move by the player or a boss arms it, and it has one turn at the end of the
/// cycle. Boosters and other causes of a cycle don't arm it.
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
    /// Performs the mechanic's turn. It may arm itself again.
    virtual CycleEndMechanicResult internalExecuteCycleEndMechanic() { return CycleEndMechanicResult::NONE; }

    /// Whether the mechanic is armed.
    bool _executeCycleEnd = false;
    /// The level uses the mechanic.
    bool _canExecute = false;
};

}  // namespace game::match3
