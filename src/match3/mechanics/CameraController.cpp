/*
 * Gives the field its starting camera, the first one in the builder's list.
 */
#include "match3/mechanics/CameraController.h"

#include "match3/board/GameField.h"
#include "match3/levels/FieldBuilderDO.h"

namespace game::match3 {

const ClassInfo& CameraController::info() {
    static const ClassInfo info = ClassInfo::of<CameraController, Object>("match3.mechanics.CameraController")
                                      .inject(&CameraController::_builderDO)
                                      .inject(&CameraController::_field);
    return info;
}

void CameraController::selectStartCamera() {
    // Calling front() on an empty list is undefined. The field receives the address of the list's
    // own element.
    if (!_builderDO->cameras.list.empty()) {
        _field->setCamera(&_builderDO->cameras.list.front());
    }
}

}  // namespace game::match3
