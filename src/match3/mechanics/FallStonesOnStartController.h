#pragma once

#include "match3/mechanics/CycleMechanics.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class AbstractStonePathfinder;
class GameField;
class GameTimeline;
class LevelCompleteController;
struct FieldBuilderDO;

/// Begins a level with what its file has prepared: ready matches explode, and stones fall where they are meant to.
/// Otherwise nothing falls until the first explosion. The player is never left with a board on which he can do nothing:
/// that is shuffled, or lost.
class FallStonesOnStartController : public Object, public IGameStartMechanics {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    bool doExecuteGameStart() override { return true; }
    void executeGameStartMechanic() override;

private:
    GameTimeline* _timeline = nullptr;
    GameField* _field = nullptr;
    FieldBuilderDO* _fieldBuilderDO = nullptr;
    LevelCompleteController* _lCController = nullptr;
    AbstractStonePathfinder* _fallController = nullptr;
};

}  // namespace game::match3
