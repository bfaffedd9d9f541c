/*
 * Lets one drag work on many factories. DragTool cuts the finger's way into points and hands them
 * to passOver(), where PlantTool starts contracts and HarvestTool finishes them on what
 * nextFactoryAt() returns. Lifting the finger or the creation of a dialog brings back the default
 * tool, and destroy() hides the cursor.
 */
#include "farm/field/tools/dragTools.h"

#include <utility>

#include "farm/field/BuilderField.h"
#include "farm/field/objects/FactoryBase.h"
#include "farm/model/FarmGameEvent.h"
#include "platform/geom/pointsOnWay.h"
#include "player/M3Repository.h"
#include "shell/ITutorialGate.h"
#include "shell/dialogs/DialogEvent.h"
#include "ui/input/longestTapSlip.h"
#include "widgets/farm/CursorToolController.h"

namespace game::farm {

void DragTool::init(BuilderField& field) {
    BaseTool::init(field);
    _hearingDialogs = player::M3Repository::getInstance().eventDispatcher().listen(
        shell::DialogEvent::CREATE_DIALOG,
        events::Listener::closure(this, [this](events::Event&) { _field->setDefaultTool(); }));
}

void DragTool::destroy() {
    widgets::CursorToolController::getInstance().hideCursor();
    _hearingDialogs.release();
}

void DragTool::processTouchMove(Point point) {
    // The first move has no previous point, so it starts and ends at the same one.
    const Point start = std::exchange(_lastPoint, point).value_or(point);
    // A fast finger skips tiles between two events; steps based on half a tile's height fill the
    // gap.
    for (const Point passed : pointsOnWay(start, point, IsoField::TILE_HEIGHT / 2)) {
        // Tested before each point, since the previous passOver() may have opened a dialog.
        if (_field->getCurrentTool().get() != this) {
            return;  // a dialog has taken it away
        }
        passOver(passed);
    }
}

void DragTool::processTouchEnded(Point /*point*/) {
    _field->setDefaultTool();
}

Point DragTool::onStage(Point point) const {
    return _field->getBuildingLayer().localToGlobal(point);
}

void DragTool::showCursor(std::string_view name, Point point) const {
    widgets::CursorToolController::getInstance().setCursor(name, onStage(point));
}

Ref<FactoryBase> DragTool::nextFactoryAt(Point point) {
    if (shell::ITutorialGate::isBlocked(onStage(point))) {
        return nullptr;
    }
    const auto factory = std::dynamic_pointer_cast<FactoryBase>(_field->getObjectAtClick(IsoField::localToIso(point)));
    // The insertion comes last, so a locked factory isn't marked as used and can still be taken
    // later. It fails for one already in _selected, which keeps a factory from being worked twice.
    return factory && !factory->lockedClick && _selected.insert(factory).second ? factory : nullptr;
}

void PlantTool::processTouchBegan(Point point) {
    DragTool::processTouchBegan(point);
    showCursor(_contract.name, point);
    _field->announce(FarmGameEvent::PLANT_ACTIVE);
}

void PlantTool::passOver(Point point) {
    if (const Ref<FactoryBase> factory = nextFactoryAt(point)) {
        factory->tryStartContract(_contract, shell::ITutorialGate::isLessonRunning());
    }
}

void PlantTool::processTouchEnded(Point point) {
    // This replaces the tool, which stays alive until the touch is handled, so _field can still be
    // used below.
    DragTool::processTouchEnded(point);
    _field->announce(FarmGameEvent::PLANT_DEACTIVE);
}

std::string_view HarvestTool::cursorName(std::string_view tag) {
    const auto has = [tag](std::string_view word) { return tag.find(word) != std::string_view::npos; };
    // A tag with neither word gives an empty name, for which passOver() does nothing.
    return has("crop") || has("field") ? SICKLE : has("gtree") ? BASKET : "";
}

HarvestTool::HarvestTool(const BuilderObjectBase& building) : _cursorName(cursorName(building.info().tag)) {}

void HarvestTool::processTouchBegan(Point point) {
    DragTool::processTouchBegan(point);
    _touchStart = onStage(point);
    showCursor(_cursorName, point);
}

void HarvestTool::processTouchEnded(Point point) {
    // Measured on the stage, so the field's zoom doesn't change what counts as a tap.
    const bool isTap = (onStage(point) - _touchStart).length() < ui::longestTapSlip();
    // The flag is cleared even if the touch was a drag. A tap on the button thus keeps the tool
    // once, ready for the next touch.
    if (std::exchange(_isOnButton, false) && isTap) {
        return;
    }
    DragTool::processTouchEnded(point);
    _field->announce(FarmGameEvent::HARVEST_MENU_HIDE);
}

void HarvestTool::passOver(Point point) {
    const Ref<FactoryBase> factory = _cursorName.empty() ? nullptr : nextFactoryAt(point);
    // Only factories with the same cursor are harvested: a drag begun with the sickle passes over
    // trees.
    if (factory && cursorName(factory->info().tag) == _cursorName) {
        factory->finishContract(0);
        _field->announce(FarmGameEvent::HARVEST_MENU_HIDE);
    }
}

}  // namespace game::farm
