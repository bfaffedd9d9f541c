/*
 * Steps forward from the current camera to the first one from which a goal is visible, and never
 * goes back; if none is found, the last camera is the answer.
 */
#include "match3/mechanics/camera/CameraMode.h"

#include "match3/board/GameField.h"
#include "match3/mechanics/LevelCompleteController.h"
#include "match3/mechanics/camera/CameraController.h"

namespace game::match3 {

const ClassInfo& CameraMode::info() {
    static const ClassInfo info = ClassInfo::of<CameraMode, Object>("match3.mechanics.CameraMode")
                                      .inject(&CameraMode::_gameField)
                                      .inject(&CameraMode::_cameraController)
                                      .inject(&CameraMode::_lCController);
    return info;
}

CameraItem* ModeDefault::getStartCamera() {
    return _cameraController->getCamera(0);
}

CameraItem* ModeDefault::findCamera() {
    const int last = _cameraController->camerasCount() - 1;
    int index = _cameraController->getCurrentCameraIndex();
    while (index < last && !_lCController->anyTargetVisible()) {
        // Visibility is judged from the field's camera, so each candidate is set there for the
        // test. The current camera has to be put back afterwards, because this is only a search.
        _gameField->setCamera(_cameraController->getCamera(++index));
        _gameField->resetCheckers();
    }
    _gameField->setCamera(_cameraController->getCurrentCamera());
    return _cameraController->getCamera(index);
}

}  // namespace game::match3
