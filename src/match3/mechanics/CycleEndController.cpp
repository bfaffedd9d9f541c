/*
 * Gives the mechanics of a board their turns from four ordered lists, which are filled once after
 * injection. A game start and a cycle start each walk through one list, asking every mechanic and
 * letting it act if it agrees. The end of a cycle has two lists: the second normally has its turns
 * when the first reports nothing more to do, and the cycle is over when both report that. Until
 * then cycleEnd returns false and has to be called again.
 */
#include "match3/mechanics/CycleEndController.h"

#include "match3/ai/BossAIController.h"
#include "match3/ai/BossFightController.h"
#include "match3/ai/BossFightSpawnBlockers.h"
#include "match3/ai/HintsManager.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounterController.h"
#include "match3/mechanics/BoostersController.h"
#include "match3/mechanics/DelayedExploderController.h"
#include "match3/mechanics/EaseController.h"
#include "match3/mechanics/FallStonesOnStartController.h"
#include "match3/mechanics/HornController.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/MechanicModeController.h"
#include "match3/mechanics/MoveEndController.h"
#include "match3/mechanics/SandController.h"
#include "match3/mechanics/ShuffleController.h"
#include "match3/mechanics/UserMoveController.h"
#include "match3/mechanics/WaterController.h"
#include "match3/mechanics/camera/CameraController.h"
#include "match3/mechanics/chest/ChestController.h"
#include "match3/mechanics/climb/ClimbController.h"
#include "match3/mechanics/conveyors/ConveyorController.h"
#include "match3/mechanics/ghost/GhostController.h"
#include "match3/mechanics/ink/InkController.h"
#include "match3/mechanics/ink/InkwellController.h"
#include "match3/mechanics/motion/MotionController.h"
#include "match3/mechanics/platforms/PlatformController.h"
#include "match3/mechanics/platforms/PlatformTrigerStonesController.h"
#include "match3/mechanics/start_boosters/StartBoostersController.h"
#include "match3/mechanics/swapblocks/SwapblockController.h"
#include "match3/mechanics/wolf/WolfController.h"
#include "match3/timeline/AbstractStonePathfinder.h"
#include "match3/timeline/CycleLimit.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/Log.h"

namespace game::match3 {

namespace {

// The order of the type arguments is the order of the turns, because a braced list is evaluated
// from left to right. A class may be in several lists, as HintsManager is in three. The lists hold
// plain pointers and own nothing.
template <class Contract, class... Mechanics>
std::vector<Contract*> membersOf(context::Injector& injector) {
    return {injector.get<Mechanics>().get()...};
}

}  // namespace

const ClassInfo& CycleEndController::info() {
    static const ClassInfo info = ClassInfo::of<CycleEndController, Object>("match3.mechanics.CycleEndController")
                                      .inject(&CycleEndController::_injector)
                                      .inject(&CycleEndController::_field)
                                      .inject(&CycleEndController::_gameTimeline)
                                      .postConstruct(&CycleEndController::initialize);
    return info;
}

void CycleEndController::initialize() {
    _gameStartMechanics = membersOf<IGameStartMechanics, FallStonesOnStartController, StartBoostersController,
                                    HintsManager, LevelCounterController>(*_injector);
    _cycleStartMechanics =
        membersOf<ICycleStartController, UserMoveController, MechanicModeController, HintsManager,
                  StartBoostersController, MoveEndController, WolfController, BoostersController, GhostController,
                  SandController, WaterController, InkController, InkwellController, HornController, ClimbController,
                  PlatformController, ConveyorController, SwapblockController, BossFightSpawnBlockers, BossAIController,
                  CycleLimit>(*_injector);
    // A place in this list decides who can hold up whom: when DelayedExploderController returns
    // BREAK after a cascade, ChestController and those behind it aren't asked in that pass.
    _cycleEndMechanics =
        membersOf<ICycleEndController, MechanicModeController, AbstractStonePathfinder, DelayedExploderController,
                  ChestController, CameraController, MotionController, WolfController, GhostController, SandController,
                  WaterController, InkController, InkwellController, HornController, PlatformTrigerStonesController,
                  PlatformController, ConveyorController, ClimbController, SwapblockController, BossFightController,
                  BossFightSpawnBlockers, EaseController>(*_injector);
    _cycleFinishMechanics = membersOf<ICycleEndController, StartBoostersController, ShuffleController, BossAIController,
                                      MoveEndController, LevelCompleteController, HintsManager>(*_injector);
}

void CycleEndController::gameStart() {
    // Check and action alternate, so a mechanic is asked after the earlier ones have acted and
    // sees what they changed.
    for (IGameStartMechanics* mechanic : _gameStartMechanics) {
        if (mechanic->doExecuteGameStart()) {
            mechanic->executeGameStartMechanic();
        }
    }
}

void CycleEndController::cycleStart(CycleMode mode) {
    // Read once before the loop, so that all mechanics get the same status even if one of them
    // changes the board.
    const LevelStatus levelState = _field->isLevelEnd();
    for (ICycleStartController* mechanic : _cycleStartMechanics) {
        if (mechanic->doExecuteCycleStart(mode, levelState)) {
            mechanic->executeCycleStartMechanic();
        }
    }
}

bool CycleEndController::cycleEnd(CycleEndMode mode) {
    const LevelStatus levelState = _field->isLevelEnd();
    const bool isDone = finish(_cycleEndMechanics, mode, levelState);
    // A move that another one follows already is closed in any case.
    if (!isDone && mode != CycleEndMode::USER_MOVE) {
        return false;
    }
    // The call stands before the test of isDone because || would skip it otherwise. With
    // USER_MOVE, the second list must have its turns even if the first one isn't done; the result
    // is still false then.
    if (!finish(_cycleFinishMechanics, mode, levelState) || !isDone) {
        return false;
    }
    // The field is activated for a player in a running level. In other cases the cycle is over as
    // well and true is returned, so the result doesn't tell whether the field is active.
    if (levelState == LevelStatus::PLAYING && _field->player) {
        _gameTimeline->show(RedrawCellsBackLayer{});
        _gameTimeline->addAction(make<ActivateFieldAction>("FORCE_ALL"), 0);
    }
    return true;
}

/// Lets the mechanics act in their order. Returns whether none of them has anything more to do. When the player is
/// already making the next move, all have their turns at once, because nobody waits for what they have queued.
bool CycleEndController::finish(const CycleEndMechanics& mechanics, CycleEndMode mode, LevelStatus levelState) {
    using Result = CycleEndMechanicResult;
    bool isDone = true;
    for (ICycleEndController* mechanic : mechanics) {
        // A mechanic that declines its turn counts as having nothing to do and doesn't keep the
        // cycle open.
        if (!mechanic->doExecuteCycleEnd(mode, levelState)) {
            continue;
        }
        Result result = Result::NONE;  // stays NONE if the mechanic throws, because the move must end
        log::contained("the end of a move", [&] { result = mechanic->executeCycleEndMechanic(); });
        // Once false, this stays false. Results of NONE, CONTINUE, NONE give all three mechanics a
        // turn and return false. With NONE, BREAK, NONE the third has no turn after a cascade, but
        // has one with USER_MOVE; both return false.
        isDone = isDone && result == Result::NONE;
        if (result == Result::BREAK && mode != CycleEndMode::USER_MOVE) {
            break;
        }
    }
    return isDone;
}

// Walks through the first of the two end lists; a mechanic that is in _cycleFinishMechanics alone
// isn't told.
void CycleEndController::cameraIsChanging() {
    for (ICycleEndController* mechanic : _cycleEndMechanics) {
        mechanic->cameraIsChanging();
    }
}

// In CycleEndMechanicBase and CycleStartEndMechanicBase this call cancels the pending turn, by
// marking the mechanic executed or by disarming it. A mechanic that still wants its turn after a
// camera move has to override it.
void CycleEndController::cameraWasChanged() {
    for (ICycleEndController* mechanic : _cycleEndMechanics) {
        mechanic->cameraWasChanged();
    }
}

}  // namespace game::match3
