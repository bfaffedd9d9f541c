// The clock of a level, and all that waits for its time.
#pragma once

#include <cstdint>
#include <vector>

#include "match3/mechanics/CycleMechanics.h"
#include "match3/timeline/BaseActionView.h"
#include "platform/base/Delegate.h"
#include "platform/events/EventDispatcher.h"
#include "platform/tween/IAnimatable.h"

namespace game::match3 {

class CameraController;
class CombinationsCleanController;
class CycleEndController;
class FallStonesAction;
class GameField;
class LevelCompleteController;
class ResetCheckersController;

/// Plays logical frames of 0.01 seconds, whatever the screen does: the same moves in the same frames always make the
/// same board.
///
/// A frame first runs the actions that are queued for it, in the order in which they were queued, and those that they
/// add to it. Then stones fall, matches among those that have landed are found, and the level is judged. A cycle, all
/// that follows from one move, is over when nothing waits that holds it and CycleEndController says so; that is told
/// as "CASCADE_COMPLETE".
class GameTimeline : public Object, public tween::IAnimatable {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// So many seconds from now, which is never before. 0 runs it at once, unless another action is running: then it
    /// follows those that are queued for the frame.
    virtual void addAction(const Ref<BaseAction>& action, float offset);
    /// The frame's number as currentFrame() gives it.
    virtual void addActionToFrame(const Ref<BaseAction>& action, int frame);

    /// Something to be seen; see ViewActions.
    template <class Shown>
    void show(Shown shown, float offset = 0) {
        if (offset > 0 || !isHeadless()) {
            addAction(make<ShowAction<Shown>>(std::move(shown)), offset);
        }
    }

    /// "GAME_START": from now on time passes, and moves can be made. Throws std::logic_error the second time.
    virtual void startGame();
    bool isGameStarted() const { return _gameStarted; }

    /// Throws std::logic_error before the game has started and inside another cycle, except that the player may move
    /// while one ends, and that anything may go on from the opening of a chest.
    virtual void startCycle(CycleMode mode);
    virtual bool cycleStarted() const { return _runCycleEnd; }
    /// That of the last cycle while none runs.
    CycleMode currrentMode() const { return _currrentMode; }
    int cycleEndedCount() const { return _cycleEndedCount; }

    /// Plays as many frames as fit into the seconds and keeps the rest for the next call.
    void advanceTime(float deltaTime) override;
    void playNextFrame();

    /// The number of the next frame, or of the one whose actions are running.
    int currentFrame() const { return _currentFrame; }
    /// Seconds that the level has played, the same in every replay.
    virtual float getTime() const { return static_cast<float>(_currentFrame * FRAME_TIME); }
    /// Seconds between the frame that is being played and what the screen is about to show.
    float frameTimeleft() const { return static_cast<float>(_framesToPlay * FRAME_TIME) + _timeLeft; }
    static constexpr double FRAME_TIME = 0.01;

    /// Whether nothing waits but what doesn't count.
    bool isTimelineEmpty() const { return _timelineActionsCounter == 0; }

    /// Lets the screen's frames advance it, or no longer. Without a screen, whoever plays the level calls
    /// advanceTime().
    virtual void addJugger();
    virtual void removeJugger();

    /// For good: what is queued never happens.
    void destroy();

    /// Explosions in the frame that is being played.
    int explodeActionsExecuted = 0;
    /// A tutorial leads through the level.
    bool tutorial = false;
    /// The level's time passes so much faster than the screen's.
    float timeScale = 1;
    /// No frames are played, and it can't be added to those of the screen.
    bool pausedReplay = false;
    /// Told before each frame, with its number. What is done then is done as the player does it: between two frames.
    Delegate<void(int frame)> beforeFrame;

protected:
    /// Drops all that is queued, and ends the cycle without telling anybody.
    void abandonCycle();

private:
    struct Entry {
        int frame;
        uint64_t number;
        Ref<BaseAction> action;
        bool locksCycle;
        bool isCounted;

        bool operator<(const Entry& other) const {
            return frame != other.frame ? frame > other.frame : number > other.number;
        }
    };

    bool isHeadless() const;
    void run(BaseAction& action);
    void playQueued();
    void playComponents();
    void tryEndCycle();

    events::EventDispatcher* _ed = nullptr;
    ActionsFactory* _factory = nullptr;
    GameField* _field = nullptr;
    CycleEndController* _cycleEndController = nullptr;
    ResetCheckersController* _resetCheckController = nullptr;
    FallStonesAction* _fallStones = nullptr;
    CombinationsCleanController* _cleanController = nullptr;
    LevelCompleteController* _lCController = nullptr;
    CameraController* _cameraController = nullptr;

    std::vector<Entry> _queue;  // a heap, the next on top
    uint64_t _added = 0;
    int _cyclyEndCounter = 0;
    int _timelineActionsCounter = 0;

    int _currentFrame = 0;
    int _framesToPlay = 0;
    float _timeLeft = 0;
    bool _isInTickProcess = false;
    /// Something happened since the components last looked at the board. While nothing does, they have nothing to do.
    bool _hasNews = true;

    bool _gameStarted = false;
    bool _runCycleEnd = false;
    CycleMode _currrentMode = CycleMode::USER_MOVE;
    int _cycleEndedCount = 0;
    bool _destroyed = false;
};

}  // namespace game::match3
