#pragma once

#include <functional>
#include <vector>

#include "match3/replay/PlayReplayParams.h"
#include "platform/base/ClassInfo.h"
#include "platform/base/Delegate.h"
#include "platform/events/EventDispatcher.h"

namespace game::match3 {

class GameField;
class GameStone;
class GameTimeline;
class LevelCounter;
class LevelsSettings;
class ReplayRecorder;
class SwipeController;
struct FieldBuilderDO;

/// Plays a recorded level again, frame by frame: each action happens between the same two frames as originally, and is
/// recorded again. The level must have been built with PlayReplayParams::applyTo().
class ReplayPlayer : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Call before the first frame of the level.
    void initialize(PlayReplayParams replay);
    /// Call once the game has started.
    void start() { skipDalays(); }
    /// The level stands still from now on.
    void stop();

    void pause();
    void resume();
    /// The level stops when the next step is due.
    void pauseBeforeNext() { _pausedStep = _actionStep + 1; }
    /// When paused, plays on to the next pause; otherwise jumps to the next step at once.
    void playOneStep();
    /// Seconds until the next step; 0 after the last.
    double getDiffTime() const;

    /// While nothing happens on the board, time jumps to the next step.
    bool skipDelays = false;
    /// The amounts that the game gives for these boosters if the record doesn't say.
    int bonusMoves = 0;
    int bonusAskedMoves = 0;
    /// Closes any dialog that offers more moves.
    Delegate<void()> hideWindows;

private:
    struct Action {
        int frame;
        /// The index of the step that this begins; -1 if it continues a step.
        int step;
        std::function<void()> play;
    };

    void stopListening();
    void addRestOfSwipe(const ReplayStep& step);
    void onBeforeFrame(int frame);
    void onCascadeComplete(events::Event&) { skipDalays(); }
    void onStartBoostersFinished(events::Event&) { _startBoosterStarted = false; }
    void skipDalays(bool skipOne = false);
    bool hasNextStep() const { return _actionStep + 1 < std::ssize(_replay.replaySteps); }

    void play(const ReplayStep& step);
    void swap(const ReplayStep& step);
    void startSwipe(const ReplayStep& step);
    template <class Cheat>
    void cheat(const ReplayStep& step);
    void boosterStart(const ReplayStep& step);
    void tapForBooster(const ReplayStep& step);
    void removeMoves();
    void addMoves(int moves);
    /// Logs a line and returns null if there is no stone.
    GameStone* stoneAt(const ReplayStep& step, size_t firstArgument) const;

    events::EventDispatcher* _ed = nullptr;
    GameTimeline* _timeline = nullptr;
    GameField* _field = nullptr;
    FieldBuilderDO* _builderDO = nullptr;
    ReplayRecorder* _recorder = nullptr;
    SwipeController* _swipeController = nullptr;
    LevelsSettings* _settings = nullptr;
    LevelCounter* _counter = nullptr;

    PlayReplayParams _replay{""};
    std::vector<Action> _actions;
    size_t _nextAction = 0;
    /// The index of the last step played; -1 for none.
    int _actionStep = -1;
    int _pausedStep = -1;
    bool _startBoosterStarted = false;
    /// The stones of the swipe that is being drawn, as they stood when it began; empty for a swipe that is skipped.
    std::vector<GameStone*> _swiped;
};

}  // namespace game::match3
