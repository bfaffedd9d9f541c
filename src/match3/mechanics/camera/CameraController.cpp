/*
 * Decides which part of a large board is in view and moves that view on between cycles.
 * selectStartCamera() has to run first, because it creates the mode that later searches ask for a
 * camera. During play execute() looks for a due move, locks the field and leaves a flag;
 * doExecuteCycleEnd() reads the flag or searches again, and executeCycleEndMechanic() clears
 * blockers, switches camera and queues the move. Cameras are handled as pointers into the level's
 * list, so that list must not be reallocated meanwhile.
 */
#include "match3/mechanics/camera/CameraController.h"

#include <algorithm>

#include "match3/ai/HintsManager.h"
#include "match3/board/GameField.h"
#include "match3/board/LevelCounter.h"
#include "match3/generation/blockerSelectors.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/matching/Combination.h"
#include "match3/mechanics/CycleEndController.h"
#include "match3/mechanics/camera/ModeTriger.h"
#include "match3/mechanics/camera/followingModes.h"
#include "match3/statistics/CategoryLevels.h"
#include "match3/timeline/CameraMoveAction.h"
#include "match3/timeline/ExplodeCombinationsAction.h"
#include "match3/timeline/FieldLockActions.h"
#include "match3/timeline/GameTimeline.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/Log.h"

namespace game::match3 {

namespace {

constexpr const char* FLAG = "CAMERA";

bool isSamePlace(const CameraItem* a, const CameraItem* b) {
    return a->posX == b->posX && a->posY == b->posY;
}

/// Reduces the stone and its layers so that one hit destroys them.
void weaken(GameStone* stone) {
    stone->destroyBlockers = true;
    for (int GameStone::* layer :
         {&GameStone::netLevel, &GameStone::amberLevel, &GameStone::sandLevel, &GameStone::inkElementLevel}) {
        // A value of 3 drops to 1 and a 0 stays 0, so no layer is raised.
        stone->*layer = std::min(stone->*layer, 1);
    }
    stone->setLevel(1);
}

Ref<CameraMode> createCameraMode(std::string_view name, context::Injector& injector) {
    if (name == "rune") {
        return injector.build<ModeRune>();
    }
    if (name == "trigger") {
        return injector.build<ModeTriger>();
    }
    if (name == "motion") {
        return injector.build<ModeMotion>();
    }
    if (name == "climb") {
        return injector.build<ModeClimb>();
    }
    return injector.build<ModeDefault>();
}

}  // namespace

const ClassInfo& CameraController::info() {
    static const ClassInfo info = ClassInfo::of<CameraController, Object>("match3.mechanics.CameraController")
                                      .inject(&CameraController::_builderDO)
                                      .inject(&CameraController::_field)
                                      .inject(&CameraController::_cycleEndController)
                                      .inject(&CameraController::_gameTimeline)
                                      .inject(&CameraController::_statistics)
                                      .inject(&CameraController::_hintsManager)
                                      .inject(&CameraController::_injector)
                                      .inject(&CameraController::_counter);
    return info;
}

void CameraController::selectStartCamera() {
    _statistics->camerasCount = camerasCount();
    if (!hasAnyCamera()) {
        // Half the size makes the visible area start at the origin: width 9 gives posX 4, and
        // createCameraArea() then begins at 4 - 4 = 0. _currentCamera stays null here, so
        // getCurrentCameraIndex() returns 0 while the statistics get -1.
        _cornerCamera.posX = _field->activeArea().width() / 2;
        _cornerCamera.posY = _field->activeArea().height() / 2;
        _field->setCamera(&_cornerCamera);
        _statistics->currentCamera = -1;
        return;
    }
    if (!_mode) {
        _mode = createCameraMode(_builderDO->cameras.mode, *_injector);
    }
    setCurrentCamera(_mode->getStartCamera());
}

// The only place that assigns _currentCamera, so the hit count, the pending flag and the move
// count start afresh with each change. The pointer is set before the statistics because
// getCurrentCameraIndex() reads it.
void CameraController::setCurrentCamera(CameraItem* camera) {
    _currentCamera = camera;
    _hitsOnBlockers = 0;
    cameraBeChenged = false;
    _field->setCamera(camera);
    _statistics->currentCamera = getCurrentCameraIndex();
    _moveCountAtCameraChanged = _counter->getValue("move_count");
}

// Moving on.

bool CameraController::isNeedSwitchToNextCamera() {
    // After a fruitless round of the cameras the search is suspended until cycleEndedCount()
    // changes; otherwise the view could be sent round again in the same cycle.
    if (camerasCount() < 2 || _restingInCycle == _gameTimeline->cycleEndedCount()) {
        return false;
    }
    const CameraItem* camera = _mode->findCamera();
    return camera && camera != _currentCamera;
}

void CameraController::execute() {
    // Without permission the search waits until an explosion has been executed. Once a move is
    // found, _executeCycleEnd blocks further searches until executeCycleEndMechanic() clears it.
    if (_executeCycleEnd || (!_permitExecute && _gameTimeline->explodeActionsExecuted == 0)) {
        return;
    }
    _permitExecute = false;
    if (_gameTimeline->cycleStarted() && isNeedSwitchToNextCamera()) {
        cameraBeChenged = true;
        _executeCycleEnd = true;
        _gameTimeline->addAction(make<DeactivateFieldAction>(FLAG), 0);
    }
}

bool CameraController::doExecuteCycleEnd(CycleEndMode mode, LevelStatus levelState) {
    if ((levelState != LevelStatus::PLAYING && levelState != LevelStatus::LOST) ||
        (!_executeCycleEnd && !isNeedSwitchToNextCamera())) {
        return false;
    }
    // After a user move the field is only locked; returning false leaves the switch to a call with
    // another mode.
    if (mode == CycleEndMode::USER_MOVE) {
        _gameTimeline->addAction(make<DeactivateFieldAction>(FLAG), 0);
        return false;
    }
    return true;
}

CycleEndMechanicResult CameraController::executeCycleEndMechanic() {
    _executeCycleEnd = false;
    _cycleEndController->cameraIsChanging();
    CameraItem* next = _nextCamera ? _nextCamera : _mode->findCamera();
    _nextCamera = nullptr;
    if (!next || next == _currentCamera) {
        return CycleEndMechanicResult::NONE;
    }
    // The blockers are hit while the old camera is still current, since its settings decide and
    // the selection covers the active field. The target is kept, so the next call doesn't ask the
    // mode again.
    if (destroyAllBlockers()) {
        _nextCamera = next;
        return CycleEndMechanicResult::CONTINUE;
    }
    const CameraItem* left = _currentCamera;
    setCurrentCamera(next);
    skipFinishedCameras(next);
    // Pointers into one list compare like indexes. With four cameras, left at 2 and next at 3, a
    // skip to 0 gives 0 <= 2 and 0 != 3: the search has wrapped, so the view rests for this cycle.
    // A direct move back has _currentCamera == next and doesn't count.
    if (_currentCamera <= left && _currentCamera != next) {  // all cameras were tried without success
        _restingInCycle = _gameTimeline->cycleEndedCount();
    }
    if (_currentCamera == left) {
        return CycleEndMechanicResult::NONE;
    }
    _cycleEndController->cameraWasChanged();
    _hintsManager->resetAnalizeCombinations();
    _gameTimeline->show(ToggleHintsLayerAction{false});
    _gameTimeline->addAction(make<CameraMoveAction>(), 0);
    return CycleEndMechanicResult::BREAK;
}

// Walks on until the mode returns null, which means staying at the camera reached. Each candidate
// is made current before it is judged, because ModeTriger looks for work in the active field.
void CameraController::skipFinishedCameras(CameraItem* from) {
    CameraItem* camera = from;
    while ((camera = _mode->getNextFeasibleCamera(camera))) {
        setCurrentCamera(camera);
        // Of three cameras, starting from 1, the walk visits 2, 0 and then 1 again; without this
        // check it could go round without end.
        if (camera == from) {  // no camera has anything to do
            _restingInCycle = _gameTimeline->cycleEndedCount();
            if (CameraItem* nearRespawns = _mode->getCameraNearRespawns()) {
                setCurrentCamera(nearRespawns);
            }
            return;
        }
    }
}

/// Destroys all blockers in view if the camera's settings ask for it. Returns whether there were any.
bool CameraController::destroyAllBlockers() {
    // Enough hits for all layers of a stone and the stone itself. Blockers that are left after that can't be destroyed,
    // or new ones keep falling in.
    constexpr int MOST_HITS = 5;
    // setCurrentCamera() clears the count, so each stay at a camera allows up to five rounds. At
    // the limit the move goes ahead with the remaining blockers in place.
    if (!_currentCamera->destroyBlockers || _hitsOnBlockers == MOST_HITS) {
        return false;
    }
    std::vector<GameStone*> stones =
        _field->fieldTable()->selectStones(selectors::BLOCKERS_CAMERA, SelectType::ACTIVE_FIELD);
    if (stones.empty()) {
        return false;
    }
    ++_hitsOnBlockers;
    _gameTimeline->show(FieldGlowAction{false});
    std::ranges::for_each(stones, weaken);
    GameStone* centre = stones.front();
    stones.erase(stones.begin());
    auto* all = _field->arena().create<Combination>(centre, nullptr, stones, Combination::Stones{}, nullptr,
                                                    std::nullopt, Combination::Stones{}, true);
    _gameTimeline->addAction(make<ExplodeCombinationsAction>(std::vector{all}), 0);
    return true;
}

// The cameras of the level.

std::span<CameraItem> CameraController::cameras() const {
    return _builderDO->cameras.list;
}

int CameraController::camerasCount() const {
    return static_cast<int>(_builderDO->cameras.list.size());
}

CameraItem* CameraController::getCamera(int index) const {
    return index >= 0 && index < camerasCount() ? &_builderDO->cameras.list[static_cast<size_t>(index)] : nullptr;
}

int CameraController::getCurrentCameraIndex() const {
    return _currentCamera ? static_cast<int>(_currentCamera - _builderDO->cameras.list.data()) : 0;
}

std::span<CameraItem> CameraController::getNextCameras() const {
    const std::span<CameraItem> all = cameras();
    return _currentCamera ? all.subspan(static_cast<size_t>(getCurrentCameraIndex()) + 1) : all.first(0);
}

int CameraController::getMovesCountSinceCurrentCameraWasSet() const {
    return _counter->getValue("move_count") - _moveCountAtCameraChanged;
}

Area CameraController::createCameraArea(int posX, int posY) const {
    // With an even width or height, one cell more lies before the camera's cell than behind it.
    const int width = _field->activeArea().width();
    const int height = _field->activeArea().height();
    const int startX = posX - width / 2;
    const int startY = posY - height / 2;
    return {startX, startY, startX + width, startY + height};
}

CameraItem* CameraController::findNearestCamera(int posX, int posY) const {
    CameraItem* nearest = nullptr;
    int best = 0;
    for (CameraItem& camera : _builderDO->cameras.list) {
        const int dx = camera.posX - posX;
        const int dy = camera.posY - posY;
        const int distance = dx * dx + dy * dy;
        // The first camera wins a tie. best has no meaning until nearest is set, and squared
        // distances are enough for comparing.
        if ((!nearest || distance < best) && checkInsideCamera(posX, posY, camera)) {
            best = distance;
            nearest = &camera;
        }
    }
    return nearest;
}

bool CameraController::inCurrentCamera(int posX, int posY) const {
    // A cell that the current camera shows still counts as outside when another camera showing it
    // is nearer. A cell that no camera shows counts as inside.
    const CameraItem* nearest = findNearestCamera(posX, posY);
    return !nearest || nearest == _currentCamera;
}

// The flight over the board at the start.

bool CameraController::needLevelPreview() const {
    return camerasCount() >= 2 && _builderDO->cameras.levelPreview;
}

const std::vector<CameraItem*>& CameraController::getPreviewCamerasList() {
    if (!_previewCamerasList.empty()) {
        return _previewCamerasList;
    }
    const auto& manual = _builderDO->cameras.manualPreview;
    if (manual && !manual->empty()) {
        // The given order and repeats are kept. A place without a camera is left out, and of
        // several cameras at one place the first is used.
        for (const Position place : *manual) {
            const auto camera = std::ranges::find_if(_builderDO->cameras.list, [&](const CameraItem& item) {
                return item.posX == place.x && item.posY == place.y;
            });
            if (camera != _builderDO->cameras.list.end()) {
                _previewCamerasList.push_back(&*camera);
            }
        }
        return _previewCamerasList;
    }
    for (int index = camerasCount() - 1; index >= 0; --index) {
        index = getPreviewCameraNextIndex(index);
        if (index >= 0) {
            _previewCamerasList.insert(_previewCamerasList.begin(), getCamera(index));
        }
    }
    return _previewCamerasList;
}

/// The next index of the flight after skipping cameras that would repeat the flight so far; -1 if that leads back to
/// the first camera.
int CameraController::getPreviewCameraNextIndex(int index) const {
    // Compares the cameras that end at index with the whole list, last stop first, and jumps back
    // by the list's length on a full match. For stops A B A B, the last two are added, then index
    // 1 matches both, falls to -1 and leaves A B.
    const int length = static_cast<int>(_previewCamerasList.size());
    while (length > 0) {
        for (int back = 0; back < length; ++back) {
            // A match cut off by the start of the level also counts as a repeat: A B C A B gives C
            // A B.
            if (index - back < 0) {
                return -1;
            }
            if (!isSamePlace(getCamera(index - back), _previewCamerasList[static_cast<size_t>(length - 1 - back)])) {
                return index;
            }
        }
        index -= length;
    }
    return index;
}

}  // namespace game::match3
