#pragma once

#include "match3/mechanics/CycleMechanics.h"
#include "platform/base/Object.h"

namespace game::match3 {

/// A mechanic that has turns at the end of a cycle until it marks itself executed, and then none until it is reset.
class CycleEndMechanicBase : public Object, public ICycleEndController {
public:
    virtual bool permitExecute(LevelStatus /*levelState*/) { return !_executed && _canExecute; }
    bool doExecuteCycleEnd(CycleEndMode, LevelStatus levelState) override { return permitExecute(levelState); }
    CycleEndMechanicResult executeCycleEndMechanic() override { return internalExecuteCycleEndMechanic(); }
    void cameraWasChanged() override { markExecuted(); }

    virtual void reset() { _executed = false; }
    void markExecuted() { _executed = true; }
    bool executed() const { return _executed; }

    bool canExecute() const { return _canExecute; }
    void setCanExecute(bool value) { _canExecute = value; }

protected:
    /// Performs the mechanic's turn.
    virtual CycleEndMechanicResult internalExecuteCycleEndMechanic() { return CycleEndMechanicResult::NONE; }

private:
    bool _executed = false;
    bool _canExecute = true;
};

}  // namespace game::match3
