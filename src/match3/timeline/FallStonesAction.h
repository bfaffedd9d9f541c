#pragma once

#include "match3/timeline/BaseAction.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {

class AbstractStonePathfinder;
class CycleLimit;
class GameField;
class GameStone;
class GameTimeline;

/// Lets the stones of a board fall by one cell, in each frame of a cycle in which any can.
class FallStonesAction : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Returns whether it must run again even if nothing else happens meanwhile.
    virtual bool execute();

    /// The seconds that the stone takes for one cell; it speeds up with each cell.
    static float getFallDurationForStone(const GameStone* stone);

private:
    GameTimeline* _timeline = nullptr;
    GameField* _field = nullptr;
    CycleLimit* _limit = nullptr;
    AbstractStonePathfinder* _fallController = nullptr;
};

/// Runs when a stone has arrived in its cell. It may fall on at once.
class FallStoneComplete : public BaseAction {
public:
    explicit FallStoneComplete(GameStone* stone) : _stone(stone) {}

    void execute() override;

private:
    GameStone* _stone;
};

}  // namespace game::match3
