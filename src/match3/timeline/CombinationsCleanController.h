#pragma once

#include <vector>

#include "platform/base/ClassInfo.h"

namespace game::match3 {

class AbstractStonePathfinder;
class CategoryLevels;
class CycleLimit;
class DelayedExploderController;
class GameField;
class GameStone;
class GameTimeline;
class RuneController;
struct FieldBuilderDO;

/// Finds the matches that falling stones have made, and runes that have reached their exits. They explode a little
/// later, if they are still there.
class CombinationsCleanController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Called in each frame of a cycle.
    virtual void execute();
    /// Searches even while locked, and sets off waiting bombs. Returns whether anything explodes.
    bool manualExecute();

    /// While set, execute() finds no matches.
    bool lock = false;

private:
    bool explodeMatches();

    GameField* _field = nullptr;
    RuneController* _runeController = nullptr;
    GameTimeline* _gameTimeline = nullptr;
    DelayedExploderController* _delayerExploder = nullptr;
    FieldBuilderDO* _fieldBuilderDo = nullptr;
    CategoryLevels* _statistics = nullptr;
    CycleLimit* _limit = nullptr;
    AbstractStonePathfinder* _fallController = nullptr;
    std::vector<GameStone*> _selectedStones;
};

}  // namespace game::match3
