#pragma once

#include "match3/mechanics/motion/MotionMoveStyle.h"
#include "platform/base/Object.h"

namespace game::match3 {

class AbstractStonePathfinder;
class ActionsFactory;
class GameCell;
class GameField;
class GameStone;
class GameTimeline;
class MotionController;
class StoneCounter;
struct MotionStoneInfo;
struct MotionSwap;

/// Takes the planned steps of one motion stone, one after the other, on the timeline; also those that are planned while
/// it runs. In each step the stone changes places with the one in front of it, and both cells are locked until the
/// next. The driver lives as long as one of its actions waits, and holds the cycle unless the level is in the old mode.
class MotionMove : public Object {
public:
    MotionMove(GameStone& motionStone, const MotionMoveStyle& style, MotionController& controller,
               ActionsFactory& level);

    /// Queues the first step.
    void start();

private:
    using Step = void (MotionMove::*)();
    class Action;

    void queue(Step step, float offset);

    void nextMove();
    void startMove();
    void complete();
    void giveUp();

    const MotionSwap& swapInProgress() const;
    float getDelay(const MotionSwap& swap) const;
    void updateLine();
    bool mayEnter(const MotionSwap& swap);
    void bump(const MotionSwap& swap);
    void changePlaces(const MotionSwap& swap);
    float moveStones(const MotionSwap& swap);

    void portalIn(const MotionSwap& swap);
    void vanishInPortal();
    void portalOut(const MotionSwap& swap);
    void inFinish();

    void unlockFall();
    void setLock(GameCell* cell, bool value) const;
    void hideStoneUnderPortal();

    GameStone& _motionStone;
    MotionStoneInfo& _info;
    const MotionMoveStyle& _style;
    MotionController& _controller;
    GameField& _field;
    GameTimeline& _timeline;
    AbstractStonePathfinder& _fallController;
    StoneCounter& _stoneCounter;

    size_t _lastSwapsCount = 0;
    /// The two cells of the step in progress; null between steps.
    GameCell* _leftCell = nullptr;
    GameCell* _enteredCell = nullptr;
    /// The stone with which it changed places last.
    GameStone* _nextStone = nullptr;
};

}  // namespace game::match3
