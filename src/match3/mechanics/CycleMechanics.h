// What a cycle asks of the mechanics of a board. A cycle is all that follows from one move.
#pragma once

namespace game::match3 {

/// What began a cycle. The numbers go into logs.
enum class CycleMode {
    /// The player's own move.
    USER_MOVE = 0,
    /// A move of a boss who takes turns.
    BOSS_MOVE = 1,
    BOOSTER = 2,
    GAME_START = 3,
    /// The end-of-level bonus for leftover moves.
    END_BONUS = 4,
    CHEST = 5,
    TUTORIAL_END = 6,
};

/// The occasions on which a cycle is checked for its end.
enum class CycleEndMode {
    /// All stones and explosions have come to rest.
    CASCADE_END,
    /// The player is already making the next move.
    USER_MOVE,
};

enum class CycleEndMechanicResult {
    /// Nothing (more) to do in this cycle.
    NONE,
    /// Not done yet. The others have their turns, but the cycle can't end now.
    CONTINUE,
    /// Has just queued actions. No other mechanic has a turn until these have run; then all are asked again. Only when
    /// the player is already making the next move, the others don't wait.
    BREAK,
};

/// The status of a level. The numbers are sent with "levelFail" and "levelComplete".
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

// Each of these interfaces has a check and an action: the action is called only if the check returned true.
// CycleEndController has the lists of all mechanics, in their order.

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

/// Has turns when nothing else is happening in a cycle, until it has nothing more to do.
class ICycleEndController {
public:
    virtual ~ICycleEndController() = default;

    virtual bool doExecuteCycleEnd(CycleEndMode mode, LevelStatus levelState) = 0;
    virtual CycleEndMechanicResult executeCycleEndMechanic() = 0;

    /// Called before and after the camera moves on a large board.
    virtual void cameraIsChanging() {}
    virtual void cameraWasChanged() {}
};

}  // namespace game::match3
