#pragma once

#include "match3/mechanics/CycleStartEndMechanicBase.h"

namespace game::match3 {

/// Knows the player's moves, and which is best.
class HintsManager : public CycleStartEndMechanicBase, public IGameStartMechanics {
public:
    bool doExecuteGameStart() override { return false; }
    void executeGameStartMechanic() override {}

    virtual void stopAnalyzeCombinations() {}
};

}  // namespace game::match3
