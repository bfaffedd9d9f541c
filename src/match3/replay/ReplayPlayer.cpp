/*
 * Turns a recorded level into a list of actions sorted by frame and plays those that are due
 * before the timeline runs a frame. initialize() builds the list and hooks onBeforeFrame() into
 * the timeline; from there play() hands a step to the method for its code. A swipe is spread over
 * several actions that share _swiped. Pausing goes by step index: _actionStep is the step played
 * last, _pausedStep the one to stop before. skipDalays() shortens waits by moving the timeline on
 * while no cycle runs.
 */
#include "match3/replay/ReplayPlayer.h"

#include <fmt/format.h>

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/board/InputEvents.h"
#include "match3/board/LevelCounter.h"
#include "match3/board/M3GameEvent.h"
#include "match3/boosters/BoosterEvent.h"
#include "match3/boosters/BoosterNames.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/levels/LevelsSettings.h"
#include "match3/mechanics/swipe/SwipeController.h"
#include "match3/replay/ReplayRecorder.h"
#include "match3/timeline/CheatActions.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/SwapAction.h"
#include "platform/base/Log.h"
#include "platform/base/Numbers.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

bool givesMoves(const ReplayStep& step) {
    // The code is tested first because some steps, such as REMOVE_MOVES, are recorded without
    // arguments, and front() of an empty list is undefined.
    return step.code == ReplayCode::BOOSTER_START &&
           BoosterNames::isBonusMoves(ReplayCodes::getBoosterName(toInt(step.arguments.front())));
}

// Keeps a recorded number of moves within 0 to 9999: -3 gives 0 and 12000 gives 9999.
int movesIn(double number) {
    constexpr int MOST = 9999;
    return std::clamp(toInt(number), 0, MOST);
}

}  // namespace

const ClassInfo& ReplayPlayer::info() {
    static const ClassInfo info = ClassInfo::of<ReplayPlayer, Object>("match3.replay.ReplayPlayer")
                                      .inject(&ReplayPlayer::_ed)
                                      .inject(&ReplayPlayer::_timeline)
                                      .inject(&ReplayPlayer::_field)
                                      .inject(&ReplayPlayer::_builderDO)
                                      .inject(&ReplayPlayer::_recorder)
                                      .inject(&ReplayPlayer::_swipeController)
                                      .inject(&ReplayPlayer::_settings, {}, ClassInfo::Need::Optional)
                                      .inject(&ReplayPlayer::_counter)
                                      .preDestroy(&ReplayPlayer::stopListening);
    return info;
}

void ReplayPlayer::initialize(PlayReplayParams replay) {
    _replay = std::move(replay);
    if (_settings && _replay.testAB != _settings->testAB) {
        Cc::log(fmt::format("ReplayPlayer wrong ab! replay ab={} my ab={}", _replay.testAB, _settings->testAB));
    }
    if (_replay.levelVersion != _builderDO->levelVersion) {
        Cc::log(fmt::format("ReplayPlayer wrong levelVersion! replay levelVersion={} loaded levelVersion={}",
                            _replay.levelVersion, _builderDO->levelVersion));
    }
    int index = 0;
    for (const ReplayStep& step : _replay.replaySteps) {
        // The action keeps a reference to the step inside _replay, so replaySteps must not be
        // changed or reassigned while the actions live.
        _actions.push_back({step.frame, index++, [this, &step] { play(step); }});
        if (step.code == ReplayCode::SWIPE) {
            addRestOfSwipe(step);
        }
    }
    // Ends the replay 50 frames after the last step begins: on frame 450 if that was 400, or on 50
    // for an empty record. Its index is one past the last step, so pauseBeforeNext() can stop here
    // too.
    constexpr int AFTER_LAST = 50;
    const int last = _replay.replaySteps.empty() ? 0 : _replay.replaySteps.back().frame;
    _actions.push_back({last + AFTER_LAST, index, [this] { _field->replay = false; }});
    // The sort must be stable, so that actions on one frame keep the order in which they were
    // added. A swipe's end then comes after its stones, and before a later step that is due on the
    // same frame.
    std::ranges::stable_sort(_actions, {}, &Action::frame);

    _timeline->beforeFrame = {this, &ReplayPlayer::onBeforeFrame};
    _ed->addEventListener(M3GameEvent::CASCADE_COMPLETE, {this, &ReplayPlayer::onCascadeComplete});
    // Holds skipDalays() back until START_BOOSTER_FINISHED arrives; without start boosters there
    // is nothing to wait for.
    _startBoosterStarted = !_replay.startBoosters.empty();
    _ed->addEventListener(M3GameEvent::START_BOOSTER_FINISHED, {this, &ReplayPlayer::onStartBoostersFinished});
}

/// Queues the stones of a swipe after the first ones. Only its start and end were recorded, so they are spread evenly
/// between them.
void ReplayPlayer::addRestOfSwipe(const ReplayStep& step) {
    const int64_t frames = step.endFrame - step.frame;
    // The arguments are one flag and then an x,y pair for each stone, so 7 of them mean three
    // stones, two of them after the first.
    const auto further = static_cast<int64_t>(step.arguments.size() - 3) / 2;
    for (int64_t stone = 1; stone <= further; ++stone) {
        // Two further stones in a swipe of 70 frames come at 70 * 3 / 7 = 30 and 70 * 5 / 7 = 50.
        // The -1 below marks a continuation, which neither moves _actionStep nor triggers a pause.
        const auto after = static_cast<int>(frames * (2 * stone + 1) / (2 * further + 3));
        _actions.push_back({step.frame + after, -1, [this, place = static_cast<size_t>(stone)] {
                                if (place < _swiped.size()) {
                                    _swipeController->nextSwipe(_swiped[place]);
                                }
                            }});
    }
    _actions.push_back({step.endFrame, -1, [this] {
                            // Empties the list before endSwipe() is called, so a swipe is ended
                            // once, and one given up by startSwipe() isn't ended at all.
                            if (!std::exchange(_swiped, {}).empty()) {
                                _swipeController->endSwipe();
                            }
                        }});
}

void ReplayPlayer::stop() {
    pause();
    _timeline->beforeFrame = {};
    stopListening();
}

void ReplayPlayer::stopListening() {
    _ed->removeEventListener(M3GameEvent::CASCADE_COMPLETE, {this, &ReplayPlayer::onCascadeComplete});
    _ed->removeEventListener(M3GameEvent::START_BOOSTER_FINISHED, {this, &ReplayPlayer::onStartBoostersFinished});
}

void ReplayPlayer::onBeforeFrame(int frame) {
    while (_nextAction < _actions.size() && _actions[_nextAction].frame <= frame) {
        const Action& action = _actions[_nextAction];
        // The action is left in place, so it is the first to run after resume(). pause() clears
        // _pausedStep, which keeps it from stopping here again.
        if (action.step >= 0 && action.step == _pausedStep) {
            pause();
            return;
        }
        // Moves on before the action runs, so it isn't played twice however it ends. _actionStep
        // is also set first, since stoneAt() reports it.
        ++_nextAction;
        if (action.step >= 0) {
            _actionStep = action.step;
            Cc::log(fmt::format("ReplayPlayer step {}", action.step + 1));
        }
        log::contained("ReplayPlayer", action.play);
    }
}

void ReplayPlayer::pause() {
    _pausedStep = -1;
    _timeline->pausedReplay = true;
    _timeline->removeJugger();
}

void ReplayPlayer::resume() {
    if (std::exchange(_timeline->pausedReplay, false)) {
        _timeline->addJugger();
    }
}

void ReplayPlayer::playOneStep() {
    if (_timeline->pausedReplay) {
        // The next step is _actionStep + 1, so + 2 stops after it: with step 3 played last, step 4
        // runs and the level stops before 5.
        _pausedStep = _actionStep + 2;
        resume();
    } else {
        skipDalays(true);
    }
}

double ReplayPlayer::getDiffTime() const {
    if (!hasNextStep()) {
        return 0;
    }
    const ReplayStep& next = _replay.replaySteps[static_cast<size_t>(_actionStep + 1)];
    return (next.frame - _timeline->currentFrame()) * GameTimeline::FRAME_TIME;
}

void ReplayPlayer::skipDalays(bool skipOne) {
    const bool isWanted = skipOne || skipDelays;
    if (!isWanted || _startBoosterStarted || !hasNextStep() || !_timeline->isGameStarted() ||
        _timeline->cycleStarted()) {
        return;
    }
    // The offer of more moves must have come up by then.
    constexpr double BEFORE_MOVES = 0.51;
    // hasNextStep() above guarantees this index. A step 2 s away is reached by a jump of 2 s, but
    // one that gives moves is approached by 1.49 s, or not at all if it is less than 0.51 s away.
    const bool forMoves = givesMoves(_replay.replaySteps[static_cast<size_t>(_actionStep + 1)]);
    const double delay = std::max(0.0, getDiffTime() - (forMoves ? BEFORE_MOVES : 0));
    _timeline->advanceTime(static_cast<float>(delay));
}

// The steps.

void ReplayPlayer::play(const ReplayStep& step) {
    switch (step.code) {
        case ReplayCode::SWAP:
            swap(step);
            break;
        case ReplayCode::SWIPE:
            startSwipe(step);
            break;
        case ReplayCode::BOOSTER_START:
            boosterStart(step);
            break;
        case ReplayCode::BOOSTER_TARGET:
            tapForBooster(step);
            break;
        case ReplayCode::CONTROL_CHEAT:
            cheat<ControlCheatAction>(step);
            break;
        case ReplayCode::SHIFT_CHEAT:
            cheat<ShiftCheatAction>(step);
            break;
        case ReplayCode::REMOVE_MOVES:
            removeMoves();
            break;
        case ReplayCode::EFFECT_MOVES:
            Cc::log(fmt::format("Perk moves passive(replay) add move: {}", movesIn(step.arguments[0])));
            addMoves(movesIn(step.arguments[0]));
            _recorder->effectMoves(movesIn(step.arguments[0]));
            break;
        case ReplayCode::EFFECT_SCORE:
            Cc::log(fmt::format("Perk score_mul passive(replay) power: {}", step.arguments[0]));
            _ed->dispatchEvent(events::Event(M3GameEvent::SCORE_MULTIPLI, false, false, step.arguments[0]));
            _recorder->effectScore(static_cast<float>(step.arguments[0]));
            break;
    }
}

GameStone* ReplayPlayer::stoneAt(const ReplayStep& step, size_t firstArgument) const {
    const int x = toInt(step.arguments[firstArgument]);
    const int y = toInt(step.arguments[firstArgument + 1]);
    GameStone* stone = _field->getStone(x, y);
    if (!stone) {
        Cc::warn(fmt::format("ReplayPlayer leaves out step {}: there is no stone at {},{}", _actionStep + 1, x, y));
    }
    return stone;
}

void ReplayPlayer::swap(const ReplayStep& step) {
    if (GameStone* stone = stoneAt(step, 0)) {
        _timeline->addAction(make<SwapAction>(stone, ReplayCodes::getDirectionByName(toInt(step.arguments[2]))), 0);
    }
}

void ReplayPlayer::startSwipe(const ReplayStep& step) {
    _swiped.clear();
    for (size_t place = 1; place + 1 < step.arguments.size(); place += 2) {
        GameStone* stone = stoneAt(step, place);
        // One missing stone drops the whole swipe. Its later actions are already queued, and the
        // empty list makes them do nothing.
        if (!stone) {
            _swiped.clear();
            return;
        }
        _swiped.push_back(stone);
    }
    _swipeController->startSwipe(_swiped.front());
}

template <class Cheat>
void ReplayPlayer::cheat(const ReplayStep& step) {
    if (GameStone* stone = stoneAt(step, 0)) {
        _timeline->addAction(make<Cheat>(stone), 0);
    }
}

void ReplayPlayer::boosterStart(const ReplayStep& step) {
    const std::string name(ReplayCodes::getBoosterName(toInt(step.arguments[0])));
    if (!givesMoves(step)) {
        _ed->dispatchEvent(BoosterEvent(BoosterEvent::BOOSTER, name));
        return;
    }
    // A second argument is the recorded amount: {code, 7} adds 7 moves, while {code} alone takes
    // bonusAskedMoves or bonusMoves, depending on the name. The new record gets the same form.
    const bool isCounted = step.arguments.size() > 1;
    hideWindows();
    _field->gameEnded = false;
    addMoves(isCounted                                 ? movesIn(step.arguments[1])
             : name == BoosterNames::BONUS_ASKED_MOVES ? bonusAskedMoves
                                                       : bonusMoves);
    if (isCounted) {
        _recorder->boosterCustomMovesStart(name, movesIn(step.arguments[1]));
    } else {
        _recorder->boosterStart(name);
    }
    _ed->dispatchEvent(events::Event(M3GameEvent::CONTINUE_GAME));
    _ed->dispatchEvent(events::Event(M3GameEvent::APPLY_BOOSTER, false, false, name));
}

void ReplayPlayer::tapForBooster(const ReplayStep& step) {
    if (const GameStone* stone = stoneAt(step, 0)) {
        const Point place{static_cast<float>(stone->posX()), static_cast<float>(stone->posY())};
        _ed->dispatchEvent(InteractiveStoneMouseEvent(InteractiveStoneMouseEvent::RAW_CLICK, place,
                                                      _field->getCell(stone->posX(), stone->posY())));
    }
}

void ReplayPlayer::removeMoves() {
    _recorder->removeMoves();
    // Leaves one move: with has_moves at 30, move_count becomes 29.
    _counter->setCounterValue("move_count", _counter->getValue("has_moves") - 1);
    _ed->dispatchEvent(events::Event(M3GameEvent::UPDATE_MOVES_COUNT));
}

void ReplayPlayer::addMoves(int moves) {
    // Raises the allowance and leaves move_count alone: 20 of 20 moves spent and 5 added gives 20
    // of 25.
    _counter->addCounterValue("has_moves", moves);
    _ed->dispatchEvent(events::Event(M3GameEvent::UPDATE_MOVES_COUNT));
}

}  // namespace game::match3
