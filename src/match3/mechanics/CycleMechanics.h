// What a cycle asks of the mechanics of a board. A cycle is all that follows from one move.
#pragma once

namespace game::match3 {

/// What began a cycle. The numbers go into logs.
enum class CycleMode {
    /// The player's own move.
    USER_MOVE = 0,
    /// That of a boss who plays.
    BOSS_MOVE = 1,
    BOOSTER = 2,
    GAME_START = 3,
    /// The moves that are left at the end.
    END_BONUS = 4,
    CHEST = 5,
    TUTORIAL_END = 6,
};

/// When a cycle is asked whether it is over.
enum class CycleEndMode {
    /// Nothing is on its way any more.
    CASCADE_END,
    /// The player makes the next move already.
    USER_MOVE,
};

enum class CycleEndMechanicResult {
    /// Nothing (more) to do in this cycle.
    NONE,
    /// Not done yet. The others have their turns, but the cycle can't end now.
    CONTINUE,
    /// Has just queued actions. Nobody else has a turn before these are through; then all are asked again.
    BREAK,
};

/// How a level stands. The numbers go out with "levelFail" and "levelComplete".
enum class LevelStatus {
    PLAYING = 0,
    WON = 1,
    /// Out of moves, or lost by the colours of cells.
    LOST = -1,
    NO_POSSIBLE_MOVE = -2,
    BOSS_WON = -3,
    /// Not judged until a chest has opened.
    CHEST_PENDING = 3,
};

// Each of these asks first and acts then: what a mechanic does is only called after it said yes. CycleEndController has
// the lists of all mechanics, in their order.

/// Has a turn when the game starts.
class IGameStartMechanics {
public:
    virtual ~IGameStartMechanics() = default;

    virtual bool doExecuteGameStart() = 0;
    virtual void executeGameStartMechanic() = 0;
};

/// Has a turn when a cycle starts.
class ICycleStartController {
public:
    virtual ~ICycleStartController() = default;

    virtual bool doExecuteCycleStart(CycleMode mode, LevelStatus levelState) = 0;
    virtual void executeCycleStartMechanic() = 0;
};

/// Has turns when nothing else goes on in a cycle, until it has nothing more to do.
class ICycleEndController {
public:
    virtual ~ICycleEndController() = default;

    virtual bool doExecuteCycleEnd(CycleEndMode mode, LevelStatus levelState) = 0;
    virtual CycleEndMechanicResult executeCycleEndMechanic() = 0;

    /// The view is about to move on over a large board, and has moved on.
    virtual void cameraIsChanging() {}
    virtual void cameraWasChanged() {}
};

}  // namespace game::match3
