#pragma once

#include "match3/mechanics/CycleMechanics.h"
#include "platform/base/ClassInfo.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

class CategoryLevels;
class GameField;
class GameTimeline;
class LevelCounter;
class ScoreController;

/// Opens and closes moves: the player's, those of a boss, and boosters. Dispatches "moveBegin" with the level's counter
/// and "moveEnd", and "progressField" on the repository.
class MoveEndController : public Object, public ICycleStartController, public ICycleEndController {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    bool doExecuteCycleStart(CycleMode mode, LevelStatus) override {
        return mode == CycleMode::USER_MOVE || mode == CycleMode::BOSS_MOVE || mode == CycleMode::BOOSTER;
    }
    void executeCycleStartMechanic() override;
    /// Also runs when the next move begins before this one is over.
    bool doExecuteCycleEnd(CycleEndMode, LevelStatus levelState) override;
    CycleEndMechanicResult executeCycleEndMechanic() override;

private:
    void playSoundLeftMoves();

    GameField* _field = nullptr;
    LevelCounter* _counter = nullptr;
    ScoreController* _scoreController = nullptr;
    CategoryLevels* _statistics = nullptr;
    events::EventDispatcher* _ed = nullptr;
    events::EventDispatcher* _repository = nullptr;
    GameTimeline* _timeline = nullptr;

    bool _execute = false;
    LevelStatus _levelStatus = LevelStatus::PLAYING;
};

}  // namespace game::match3
