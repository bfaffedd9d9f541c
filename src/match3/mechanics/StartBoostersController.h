#pragma once

#include "match3/mechanics/CycleStartEndMechanicBase.h"

namespace game::match3 {

struct StartBoosterDataSource;

/// Puts the boosters on the board that the player took into the level.
class StartBoostersController : public CycleStartEndMechanicBase, public IGameStartMechanics {
public:
    virtual void setupSource(const StartBoosterDataSource&) {}

    bool doExecuteGameStart() override { return false; }
    void executeGameStartMechanic() override {}
};

}  // namespace game::match3
