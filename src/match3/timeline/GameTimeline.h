// The clock of a level, and its queue of timed actions.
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
/// that follows from one move, is over when no queued action holds it and CycleEndController agrees; the timeline then
/// dispatches "CASCADE_COMPLETE".
class GameTimeline : public Object, public tween::IAnimatable {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Queues an action `offset` seconds from now, never in the past. 0 runs it at once, unless another action is
    /// running: then it follows those that are queued for the frame.
    virtual void addAction(const Ref<BaseAction>& action, float offset);
    /// `frame` is a frame number as currentFrame() returns it.
    virtual void addActionToFrame(const Ref<BaseAction>& action, int frame);

    /// Queues a view action; see ViewActions.h.
    template <class Shown>
    void show(Shown shown, float offset = 0) {
        if (offset > 0 || !isHeadless()) {
            addAction(make<ShowAction<Shown>>(std::move(shown)), offset);
        }
    }

    /// Dispatches "GAME_START": from now on time passes, and moves can be made. Throws std::logic_error the second
    /// time.
    virtual void startGame();
    bool isGameStarted() const { return _gameStarted; }

    /// Throws std::logic_error before the game has started and inside another cycle, except that the player may move
    /// while one ends, and that anything may go on from the opening of a chest.
    virtual void startCycle(CycleMode mode);
    virtual bool cycleStarted() const { return _runCycleEnd; }
    /// The current cycle's mode; the last cycle's while none runs.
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

    /// Whether no queued action counts; see BaseAction::includeInTimelineCount().
    bool isTimelineEmpty() const { return _timelineActionsCounter == 0; }

    /// These add the timeline to the juggler and remove it. Without a screen, the caller drives advanceTime() itself.
    virtual void addJugger();
    virtual void removeJugger();

    /// Stops the timeline permanently: queued actions never run.
    void destroy();

    /// The number of explosions in the current frame.
    int explodeActionsExecuted = 0;
    /// A tutorial leads through the level.
    bool tutorial = false;
    /// The speed of the level's time relative to the screen's.
    float timeScale = 1;
    /// While set, no frames are played, and the timeline can't be added to the juggler.
    bool pausedReplay = false;
    /// Called before each frame, with its number. Actions taken here happen between two frames, like the player's.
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
    /// Whether anything happened since the components last checked the board. If not, they have nothing to do.
    bool _hasNews = true;

    bool _gameStarted = false;
    bool _runCycleEnd = false;
    CycleMode _currrentMode = CycleMode::USER_MOVE;
    int _cycleEndedCount = 0;
    bool _destroyed = false;
};

}  // namespace game::match3
