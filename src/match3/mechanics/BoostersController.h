#pragma once

#include "match3/mechanics/CycleMechanics.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class GameTimeline;

/// Keeps boosters from being picked while a cycle runs.
class BoostersController : public Object, public ICycleStartController {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    bool doExecuteCycleStart(CycleMode, LevelStatus) override { return true; }
    void executeCycleStartMechanic() override;

private:
    GameTimeline* _gameTimeline = nullptr;
};

}  // namespace game::match3
