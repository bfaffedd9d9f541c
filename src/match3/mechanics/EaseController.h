#pragma once

#include "match3/mechanics/CycleMechanics.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class BossAIHintManager;
class LevelCounter;
class StoneGenerator;

/// Activates the ease that a player has earned by losing, from the ease's start move on. It affects the stones that
/// fall in, and a boss.
class EaseController : public Object, public ICycleEndController {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    virtual void initialize() { updateEase(); }

    bool doExecuteCycleEnd(CycleEndMode mode, LevelStatus levelState) override {
        return levelState == LevelStatus::PLAYING && mode == CycleEndMode::CASCADE_END;
    }
    CycleEndMechanicResult executeCycleEndMechanic() override {
        updateEase();
        return CycleEndMechanicResult::NONE;
    }

private:
    void updateEase();

    StoneGenerator* _stoneGenerator = nullptr;
    BossAIHintManager* _bossAIHintManager = nullptr;
    LevelCounter* _counter = nullptr;
};

/// The variant for the cloned board on which moves are tried.
class EaseControllerClone : public EaseController {
public:
    bool doExecuteCycleEnd(CycleEndMode, LevelStatus) override { return false; }
};

}  // namespace game::match3
