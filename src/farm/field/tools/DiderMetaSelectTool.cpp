/*
 * Turns taps into selecting and clicking objects. The selected and the highlighted object are kept
 * by the field, not here, so the highlight stays when destroy() clears the last selection.
 */
#include "farm/field/tools/DiderMetaSelectTool.h"

#include "farm/field/BuilderField.h"
#include "farm/field/overlays/ISelactableUI.h"
#include "shell/ITutorialGate.h"

namespace game::farm {

void DiderMetaSelectTool::destroy() {
    _field->setLastSelectedObject(nullptr);
}

void DiderMetaSelectTool::processTouchBegan(Point point) {
    _field->lockedToolTip().onTouchBegin();
    if (!shell::ITutorialGate::isLessonRunning()) {
        _field->moveCharacter(nullptr, IsoField::localToIso(point));
    }
}

void DiderMetaSelectTool::processClick(Point point) {
    const Ref<BuilderObjectBase> object = _field->getObjectForTap(IsoField::localToIso(point));
    // Comes before the checks: a tap on empty ground passes null, and a locked object is still
    // selected though not clicked.
    _field->setSelected(object);
    if (!object || object->lockedClick) {
        return;
    }
    object->onClicked();
    // Compared after the click, so a highlight that onClicked() puts on this object stays, while
    // one on another object goes.
    if (object != _field->lastHighlightedObject()) {
        removeHighlight();
    }
}

void DiderMetaSelectTool::processClickUI(display::DisplayObject& element) {
    const auto* const overlay = dynamic_cast<const ISelactableUI*>(&element);
    // Elements that are no overlay, or have no building, are ignored.
    if (const Ref<BuilderObjectBase> building = overlay ? refTo(overlay->getBuilding()) : nullptr) {
        _field->setSelected(building);
        building->onUIClicked();
    }
}

void DiderMetaSelectTool::highlightBuilding(BuilderObjectBase& building, std::string_view reason,
                                            std::optional<Point> deltaPosition) {
    building.highlight(reason, deltaPosition);
    _field->setLastHighlightedObject(refTo(&building));
}

void DiderMetaSelectTool::removeHighlight() const {
    _field->setLastHighlightedObject(nullptr);
}

}  // namespace game::farm
