/*
 * Keeps one selected object, with an optional menu for it. Selection changes only through
 * select(), which keeps the menu's visibility in step.
 */
#include "farm/field/tools/SelectTool.h"

#include "farm/field/BuilderField.h"
#include "farm/field/tools/MoveTool.h"
#include "shell/layout/ApplicationLayers.h"

namespace game::farm {

void SelectTool::init(BuilderField& field) {
    BaseTool::init(field);
    if (_ui) {
        _ui->onMove = {this, &SelectTool::onMoveClick};
        _ui->onDestroy = {this, &SelectTool::onDestroyClick};
        shell::ApplicationLayers::getInstance()->dialogLayer->addChild(_ui);
    }
    // Hides the menu just added, as nothing is selected yet.
    select(nullptr);
}

void SelectTool::destroy() {
    select(nullptr);
    if (_ui) {
        _ui->removeFromParent(true);
    }
}

void SelectTool::processTouchEnded(Point point) {
    select(_field->getObjectAt(IsoField::localToIso(point)));
}

void SelectTool::select(Ref<BuilderObjectBase> object) {
    _currentSelected = std::move(object);
    ui::UIElement::setVisibleIfPresent(_ui.get(), _currentSelected != nullptr);
}

void SelectTool::onMoveClick() {
    // The reference keeps an object alive even after it was disposed of elsewhere, hence the
    // second test.
    if (_currentSelected && !_currentSelected->disposed()) {
        // The new tool holds its own reference before this one's destroy() clears the selection.
        _field->setTool(make<MoveTool>(_currentSelected));
    }
}

void SelectTool::onDestroyClick() {
    if (_currentSelected) {
        _field->removeObject(*_currentSelected);
        _currentSelected->dispose();
    }
    select(nullptr);
}

}  // namespace game::farm
