/*
 * Turns elapsed time into fixed frames and drives the level through them. advanceTime() splits the
 * time, playNextFrame() runs the due actions from the heap, then lets the components check the
 * board, then tries to end the cycle. Two things steer this: _hasNews, which skips the checks
 * while nothing has changed, and _cyclyEndCounter, which keeps the cycle open while actions that
 * lock it are queued. startGame() must come before the first startCycle(), and destroy() turns all
 * later work into no-ops.
 */
#include "match3/timeline/GameTimeline.h"

#include <algorithm>
#include <stdexcept>

#include "match3/board/GameField.h"
#include "match3/board/M3GameEvent.h"
#include "match3/mechanics/CycleEndController.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/ResetCheckersController.h"
#include "match3/mechanics/camera/CameraController.h"
#include "match3/timeline/CombinationsCleanController.h"
#include "match3/timeline/FallStonesAction.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/tween/Juggler.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

constexpr const char* PLACE = "GameTimeline";

/// Converts seconds to frames of 0.01 s. The product may be a little too small, so 0.07 s must not become six frames.
int wholeFrames(float seconds) {
    // A real fraction is cut off: 0.075 s gives 7 frames. A remainder of 0.999999 or more is taken
    // for a rounding error and completes the frame.
    const float frames = seconds * 100;
    const int whole = toInt(frames);
    return frames - static_cast<float>(whole) >= 0.999999 ? whole + 1 : whole;
}

}  // namespace

const ClassInfo& GameTimeline::info() {
    static const ClassInfo info = ClassInfo::of<GameTimeline, Object>("match3.timeline.GameTimeline")
                                      .inject(&GameTimeline::_ed)
                                      .inject(&GameTimeline::_factory)
                                      .inject(&GameTimeline::_field)
                                      .inject(&GameTimeline::_cycleEndController)
                                      .inject(&GameTimeline::_resetCheckController)
                                      .inject(&GameTimeline::_fallStones)
                                      .inject(&GameTimeline::_cleanController)
                                      .inject(&GameTimeline::_lCController)
                                      .inject(&GameTimeline::_cameraController)
                                      .preDestroy(&GameTimeline::destroy);
    return info;
}

bool GameTimeline::isHeadless() const {
    return _field->unitTest;
}

void GameTimeline::addAction(const Ref<BaseAction>& action, float offset) {
    if (!action->inited()) {
        action->init(_factory);
    }
    const float delay = action->offset() + offset;
    // An action that runs here never enters the queue, so it neither holds the cycle nor counts
    // for isTimelineEmpty(). added() still comes before execute(), as it does for queued actions.
    if (delay == 0 && (!_isInTickProcess || action->allowExecuteImmidiately())) {
        action->added();
        run(*action);
        return;
    }
    // Only an action of the current frame can add to this frame. For all others it is over, so the next one is the
    // earliest.
    addActionToFrame(action, _currentFrame + std::max(wholeFrames(delay), _isInTickProcess ? 0 : 1));
}

void GameTimeline::addActionToFrame(const Ref<BaseAction>& action, int frame) {
    if (!action->inited()) {
        action->init(_factory);
    }
    // Both answers are stored with the entry, so that playQueued() subtracts exactly what was
    // added here even if the action would answer differently by then. The running number keeps
    // actions of one frame in order, which a heap alone doesn't.
    const Entry entry{frame, _added++, action, action->lockCycle(), action->includeInTimelineCount()};
    _cyclyEndCounter += entry.locksCycle;
    _timelineActionsCounter += entry.isCounted;
    _queue.push_back(entry);
    std::push_heap(_queue.begin(), _queue.end());
    _hasNews = true;
    action->added();
}

void GameTimeline::run(BaseAction& action) {
    // After destroy(), playQueued() may still empty the rest of the frame's queue, but nothing in
    // it executes.
    if (_destroyed || (action.isView() && isHeadless())) {
        return;
    }
    _hasNews = _hasNews || !action.isView();
    action.execute();
}

void GameTimeline::advanceTime(float deltaTime) {
    // At normal speed, 0.016 s plays one frame and keeps 0.006 s; another 0.016 s makes 0.022 s,
    // which plays two and keeps 0.002 s.
    const float available = timeScale * deltaTime + _timeLeft;
    constexpr float frameTime = FRAME_TIME;
    const int frames = toInt(static_cast<double>(available) / static_cast<double>(frameTime));
    _timeLeft = available - frameTime * static_cast<float>(frames);
    _framesToPlay += frames;  // a listener may advance the timeline further during these frames

    const Ref<Object> keptDuringFrames = shared_from_this();  // an action may end the level
    for (int played = 0; played < frames && !_destroyed; ++played) {
        playNextFrame();
    }
}

void GameTimeline::playNextFrame() {
    if (!pausedReplay) {
        beforeFrame(_currentFrame);
    }
    // Checked a second time because beforeFrame may have paused the replay. The frames still due
    // are dropped, not made up for later.
    if (pausedReplay) {
        _framesToPlay = 0;
        return;
    }
    playQueued();
    // Advanced before the components run, so whatever they queue is timed from the next frame. The
    // explosion count is reset after them, which lets them still read this frame's value.
    ++_currentFrame;
    _framesToPlay = std::max(_framesToPlay - 1, 0);
    log::contained(PLACE, [this] { playComponents(); });
    explodeActionsExecuted = 0;
    log::contained(PLACE, [this] { tryEndCycle(); });
}

void GameTimeline::playQueued() {
    _isInTickProcess = true;
    // Also takes entries whose frame has already passed, which addActionToFrame() accepts.
    while (!_queue.empty() && _queue.front().frame <= _currentFrame) {
        std::pop_heap(_queue.begin(), _queue.end());
        // Taken out of the heap before it runs, because the action may push new entries and so
        // move the vector's contents.
        const Entry entry = std::move(_queue.back());
        _queue.pop_back();
        log::contained(PLACE, [&] { run(*entry.action); });
        // Subtracted after the run, so during execute() the action still counts as queued.
        _cyclyEndCounter -= entry.locksCycle;
        _timelineActionsCounter -= entry.isCounted;
    }
    _isInTickProcess = false;
}

void GameTimeline::playComponents() {
    // Cleared before the checks, so that news that they cause themselves survives into the next
    // frame.
    if (_destroyed || !std::exchange(_hasNews, false)) {
        return;
    }
    _resetCheckController->execute();
    // The order of the operands matters: execute() must run in any case, and _hasNews must be read
    // afterwards, since queuing falls sets it.
    _hasNews = _fallStones->execute() || _hasNews;
    _cleanController->execute();
    _lCController->execute();
    if (_cameraController->camerasCount() > 1) {
        _cameraController->execute();
    }
}

void GameTimeline::tryEndCycle() {
    if (_destroyed || !_runCycleEnd || _cyclyEndCounter > 0) {
        return;
    }
    const bool isOver = _cycleEndController->cycleEnd(CycleEndMode::CASCADE_END);
    // Ending the cycle may have destroyed the timeline. If it merely answered that the cycle goes
    // on, the news below makes the components look at the board again.
    if (_destroyed) {
        return;
    }
    _hasNews = true;
    if (isOver) {
        // Closed before the event, so a listener may start the next cycle straight away.
        _runCycleEnd = false;
        ++_cycleEndedCount;
        _ed->dispatchEvent(events::Event(M3GameEvent::CASCADE_COMPLETE));
    }
}

void GameTimeline::startCycle(CycleMode mode) {
    if (!_gameStarted) {
        throw std::logic_error("Timeline is inactive - can't start cycle. Call Gametimeline.startGame first");
    }
    const int number = static_cast<int>(mode);
    if (!isHeadless()) {
        Cc::log(fmt::format("startCycle mode: {}, current: {}, runed: {}", number, static_cast<int>(_currrentMode),
                            _runCycleEnd));
    }
    // A user move first closes the running cycle, without raising _cycleEndedCount or dispatching
    // CASCADE_COMPLETE. Other modes may take over from CHEST alone, and then the old cycle isn't
    // ended separately.
    if (_runCycleEnd) {
        if (mode == CycleMode::USER_MOVE) {
            _cycleEndController->cycleEnd(CycleEndMode::USER_MOVE);
        } else if (_currrentMode != CycleMode::CHEST) {
            throw std::logic_error(fmt::format("Never supposed to be here mode: {}", number));
        }
    }
    _currrentMode = mode;
    _runCycleEnd = true;
    _hasNews = true;
    _cycleEndController->cycleStart(mode);
}

// The mode and the number of ended cycles stay as they are.
void GameTimeline::abandonCycle() {
    _queue.clear();
    _cyclyEndCounter = 0;
    _timelineActionsCounter = 0;
    _runCycleEnd = false;
}

void GameTimeline::startGame() {
    if (_gameStarted) {
        throw std::logic_error("Can't start game twice !");
    }
    addJugger();
    // Set before the calls below, because startCycle() throws without it and they may want to open
    // a cycle.
    _gameStarted = true;
    _cycleEndController->gameStart();
    _ed->dispatchEvent(events::Event(M3GameEvent::GAME_START));
}

void GameTimeline::addJugger() {
    // Does nothing, without an error, while the replay is paused or no juggler exists; the
    // timeline then has to be added again later.
    if (!pausedReplay && tween::Juggler::current) {
        tween::Juggler::current->add(this);
    }
}

void GameTimeline::removeJugger() {
    leaveJuggler();
}

void GameTimeline::destroy() {
    removeJugger();
    // Checked between frames and between the steps of a frame, so a level may be destroyed from
    // inside one of its own actions.
    _destroyed = true;
}

}  // namespace game::match3
