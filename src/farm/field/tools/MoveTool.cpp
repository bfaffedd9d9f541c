/*
 * Holds an object in the build layer while the player finds a place for it. init() takes it off
 * the field; OK and Cancel call setDefaultTool(), and destroy() then puts it back.
 */
#include "farm/field/tools/MoveTool.h"

#include <cmath>

#include "farm/field/BuilderField.h"
#include "shell/layout/ApplicationLayers.h"

namespace game::farm {

MoveTool::MoveTool(Ref<BuilderObjectBase> object)
    : _object(std::move(object)), _initalIso{_object->isoX, _object->isoY}, _rotated(_object->rotated()) {}

void MoveTool::init(BuilderField& field) {
    BaseTool::init(field);
    _ui = make<MoveToolUI>(_object->info());
    _ui->onOk = {this, &MoveTool::onOkClick};
    _ui->onRotate = {this, &MoveTool::onRotateClick};
    _ui->onCancel = {this, &MoveTool::onCancelClick};
    shell::ApplicationLayers::getInstance()->dialogLayer->addChild(_ui);
    field.removeObject(*_object);
    field.getBuildLayer().addIsoSprite(_object);
}

void MoveTool::destroy() {
    _ui->removeFromParent(true);
    _field->getBuildLayer().removeIsoSprite(*_object);
    // Restored before addObject(), so that the field takes the object in at its old place.
    if (!_isConfirmed) {
        _object->setRotated(_rotated);
        _object->setIsoPosition(_initalIso.x, _initalIso.y, 0);
    }
    _field->addObject(_object);
}

void MoveTool::processTouchBegan(Point point) {
    // A touch that begins on the object drags it; any other moves the camera.
    _canDrag = !_object->screenBounds.contains(point);
}

void MoveTool::processTouchMove(Point point) {
    if (!_canDrag) {
        const Point iso = IsoField::localToIso(point);
        // Rounds up to whole tiles: 3.2 becomes 4, and -1.5 becomes -1.
        _field->getBuildLayer().moveIsoSprite(*_object, std::ceil(iso.x), std::ceil(iso.y), 0);
    }
}

void MoveTool::onOkClick() {
    // Set before the tool is replaced, because destroy() reads it. On a refused place the tool
    // stays.
    _isConfirmed = _field->canPlaceObject(*_object);
    if (_isConfirmed) {
        _field->setDefaultTool();
    }
}

void MoveTool::onRotateClick() {
    _object->rotate();
}

void MoveTool::onCancelClick() {
    _field->setDefaultTool();
}

}  // namespace game::farm
