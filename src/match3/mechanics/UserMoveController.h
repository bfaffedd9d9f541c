/*
 * Declares the cycle start mechanic that books player moves: doExecuteCycleStart() accepts a
 * USER_MOVE cycle while the level is PLAYING, and executeCycleStartMechanic() does the counting.
 */
#pragma once

#include "match3/mechanics/CycleMechanics.h"
#include "platform/base/ClassInfo.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

class BossAIController;
class LevelCounter;

/// Counts the player's moves, and dispatches for each "updateMovesCount".
class UserMoveController : public Object, public ICycleStartController {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    bool doExecuteCycleStart(CycleMode mode, LevelStatus levelState) override {
        return mode == CycleMode::USER_MOVE && levelState == LevelStatus::PLAYING;
    }
    void executeCycleStartMechanic() override;

private:
    // These pointers are filled by the injections listed in info(), and are null before that.
    events::EventDispatcher* _ed = nullptr;
    LevelCounter* _counter = nullptr;
    BossAIController* _bossAIController = nullptr;
};

}  // namespace game::match3
