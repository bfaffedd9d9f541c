/*
 * Carries out the actions of the farm's lessons on the field: it finds the building that an action
 * names, brings it into view, and blocks the screen except for holes around what the player should
 * touch. BuildingUtil::execute() does the lookup and then calls show(), which differs for each
 * kind of action and mostly shapes its holes with buildingCircle(). Camera locks and listeners are
 * kept in _subscriptions and end with it. The sowing and harvesting actions also change panels and
 * tools, which they put back in onDispose(). Without a field or a menu, the actions do nothing.
 */
#include "lessons/farm/fieldUtils.h"

#include "farm/field/BuilderState.h"
#include "farm/field/overlays/DiderBuildingUI.h"
#include "farm/field/panels/MetagameMenu.h"
#include "farm/model/FarmGameEvent.h"
#include "flow/tutorial/TutorialActionStepsBase.h"
#include "player/GameEvent.h"

namespace game::lessons {

using farm::BuilderField;
using farm::BuilderState;
using farm::MetagameMenu;

namespace {

/// The room that a hole leaves around the seed and the sickle.
constexpr float TOOL_MARGIN = 8;

/// The code tells in the log who has locked it.
Hold lockCamera(int code) {
    BuilderState* const state = BuilderState::instance();
    state->deactivateScroll(code);
    // The hold may end because the farm is being left. By then the field can be gone, and there is
    // no scrolling to turn on again.
    return Hold(state, [state] {
        if (state->getField()) {
            state->activateScroll();
        }
    });
}

}  // namespace

Ref<farm::BuildingBase> findBuilding(const player::TutorialActionBuildingData* data) {
    const BuilderField* const field = BuilderField::instance();
    return field && data ? field->getObjectAs<farm::BuildingBase>(farm::NameSelector{data->name}) : nullptr;
}

// Gives null at whichever link of the chain is missing: no building, no overlay of the expected
// type, or an overlay that shows something other than a countdown just now.
Ref<farm::BuildTimerUI> findTimerBubble(const player::TutorialActionBuildingData* data) {
    const Ref<farm::BuildingBase> building = findBuilding(data);
    const auto* const overlay = building ? dynamic_cast<farm::DiderBuildingUI*>(building->getUI()) : nullptr;
    return overlay ? refTo(dynamic_cast<farm::BuildTimerUI*>(overlay->getCurrentUI())) : nullptr;
}

MetaDefaultDialogUtil::MetaDefaultDialogUtil()
    : MetaDialogUtil([] {
          const MetagameMenu* const menu = MetagameMenu::instance();
          return menu ? refTo(&menu->getButtonMain()) : nullptr;
      }) {}

void MetaDefaultDialogUtil::execute() {
    if (MetagameMenu::instance()) {
        _subscriptions.hold(lockCamera(5));
        MetaDialogUtil::execute();
    }
}

// A building.

void BuildingUtil::execute() {
    _building = findBuilding(_buildingData);
    // show() is called only with a building, so its overrides may use _building without a check.
    // Taps go to that building for as long as _subscriptions holds.
    if (_building) {
        _subscriptions.hold(BuilderField::instance()->giveTapsTo(_building));
        show();
    }
}

void BuildingUtil::scrollField() const {
    BuilderState* const state = BuilderState::instance();
    if (!state || !_building || _building->disposed()) {
        return;
    }
    // The record's own point counts only if both coordinates are above 0. With {5, 0}, for
    // example, the camera goes to the building instead.
    if (_buildingData->isoX > 0 && _buildingData->isoY > 0) {
        state->scrollToIsoCoords({_buildingData->isoX, _buildingData->isoY});
    } else {
        state->scrollToBuildng(*_building);
    }
}

flow::CircleBlockerData BuildingUtil::buildingCircle(const Rectangle& fallback) const {
    const auto scaled = [this](int length) { return _building->scaleX() * static_cast<float>(length); };
    // A radius from the record is scaled with the building, so 40 at a scale of 0.5 gives 20.
    // Without one the fallback size is used unscaled: a width of 90 gives 60, which is more than
    // the half of 45 and leaves a margin. The two axes are decided apart, so one may come from the
    // record and the other from the fallback.
    const auto radius = [&](int given, float size) { return given >= 1 ? scaled(given) : size / 1.5F; };
    return {_building,
            {scaled(_buildingData->moveX), scaled(_buildingData->moveY)},
            radius(_buildingData->radiusX, fallback.width),
            radius(_buildingData->radiusY, fallback.height)};
}

void DrawBlockerForBuildingUtill::show() {
    BuilderState& state = *BuilderState::instance();
    state.scrollZoom(state.scroll().defaultZoom());
    scrollField();
    // Locked only after the zoom and the scroll have been asked for, so that the lock keeps the
    // building in view.
    _subscriptions.hold(lockCamera(4));
    flow::CircleBlockerData circle = buildingCircle(_building->bounds());
    circle.animate = true;
    view().drawMultiCircleBlocker({circle});
}

// Its countdown.

void BlockerForBoostPopupUtill::show() {
    ui::DialogManager::getInstance().closeAll();
    const Ref<farm::BuildTimerUI> bubble = findTimerBubble(_buildingData);
    // Returns before the field's touches are turned off, so a missing countdown doesn't leave the
    // player with a field that doesn't react.
    if (!bubble) {
        return;
    }
    scrollField();  // when the farm opens, the camera may be anywhere
    bubble->tutorialState();
    _subscriptions.hold(BuilderField::instance()->disableTouchField());
    view().drawBlockerRectangle(bubble, hole(*bubble));
    _subscriptions.hold(lockCamera(lockCode()));
}

// Widens the bubble's hole until it takes in the bed as well. The box around the bed's ellipse is
// carried from the building's coordinates through global ones into the bubble's, in which the hole
// is measured. For example, radii of 60 and 40 around a building whose origin lies 100 below the
// bubble's, at equal scale, give the box {-60, 60, 120, 80}. Together with a bubble of {-30, -20,
// 60, 40} that makes {-60, -20, 120, 160}.
Rectangle BlockerCropBoostPopupUtill::hole(farm::BuildTimerUI& bubble) const {
    const Rectangle own = BlockerForBoostPopupUtill::hole(bubble);
    const flow::CircleBlockerData bed = buildingCircle(own);
    const Point radii{bed.radiusX, bed.radiusY};
    const Point from = bubble.globalToLocal(_building->localToGlobal(bed.offset - radii));
    const Point to = bubble.globalToLocal(_building->localToGlobal(bed.offset + radii));
    return own.unionWith({from.x, from.y, to.x - from.x, to.y - from.y});
}

// Sowing.

void CropPlantAnimationUtil::show() {
    farm::MatagameFieldPanel& panel = MetagameMenu::instance()->getFieldPanel();
    _tile = _contractData ? refTo(panel.getContractTile(_contractData->name)) : nullptr;
    if (!_tile) {
        return;
    }
    panel.lockTooltip(true);
    const flow::CircleBlockerData bed = buildingCircle(_building->bounds());
    // Half the width serves for both axes, which takes the tile to be square. A tile 64 wide gets
    // its centre at {32, 32} and a hole with a radius of 40, margin included.
    const float half = _tile->getBounds(_tile.get()).width / 2;
    view().drawMultiCircleBlocker({bed, {_tile, {half, half}, half + TOOL_MARGIN, half + TOOL_MARGIN}});
    _subscriptions.hold(lockCamera(3));

    _inactiveHint = make<farm::DovizudivInactiveHint>(view());
    // Kept as a function because the hint is started now and again each time the player falls
    // idle. It captures copies of half and the bed's offset, since the locals of show() are gone
    // by then.
    const auto startTween = [this, half, end = bed.offset] {
        _inactiveHint->showDragDrop(
            {.dragFrom = _tile, .dragTo = _building, .fromPoint = {half, half}, .toPoint = end});
    };
    startTween();
    _subscriptions.on(ed(), BuilderState::GAMESTATE_INACTIVE, startTween);
    for (const char* const type : {BuilderState::GAMESTATE_ACTIVE, player::GameEvent::ACTIVITY_USER}) {
        _subscriptions.on(ed(), type, [this] { _inactiveHint->hideInNextCycle(); });
    }
    events::EventDispatcher& field = BuilderField::instance()->events();
    // The arrow follows the drag: it points at the bed while the seed is held, and back at the
    // tile when it is let go.
    _subscriptions.on(field, farm::FarmGameEvent::PLANT_ACTIVE, [this] { showBuldingArrow(); });
    _subscriptions.on(field, farm::FarmGameEvent::PLANT_DEACTIVE, [this] { showTileArrow(); });
    showTileArrow();
}

void CropPlantAnimationUtil::showTileArrow() const {
    if (const auto& arrow = actionsData().arrowData) {
        view().showArrow({{*arrow, _tile}});
    }
}

void CropPlantAnimationUtil::showBuldingArrow() const {
    // The arrow for the bed comes from the record's first action, because the current action's own
    // arrow is the one for the tile. The record has at least one action while this one is running.
    if (const auto& arrow = steps().stepData().actions.front().arrowData) {
        view().showArrow({{*arrow, _building}});
    }
}

void CropPlantAnimationUtil::resize() {
    BuildingUtil::resize();
    if (_inactiveHint) {
        _inactiveHint->resize();
    }
}

void CropPlantAnimationUtil::onDispose() {
    // The hint is made only after show() has found the tile. Without it nothing was blocked or
    // locked here, and nothing has to be undone.
    if (!_inactiveHint) {
        return;
    }
    view().hideBlocker({}, false);
    view().hideArrow();
    _inactiveHint->dispose();
    // When the farm has been left, the field and its panels are gone, and only the view above had
    // to be cleared.
    if (BuilderField* const field = BuilderField::instance()) {
        field->setDefaultTool();
        farm::MatagameFieldPanel& panel = MetagameMenu::instance()->getFieldPanel();
        panel.lockTooltip(false);
        panel.hide();
    }
}

// Harvesting.

void CropHarvestAnimationUtil::show() {
    farm::MatagameHarvestPanel& panel = MetagameMenu::instance()->getharvestPanel();
    const Rectangle box = panel.getBounds(&panel);
    // The hole is a circle sized by the panel's height alone: a height of 100 gives a radius of 58
    // around the panel's centre.
    const float radius = box.height / 2 + TOOL_MARGIN;
    view().drawMultiCircleBlocker({buildingCircle(_building->bounds()), {refTo(&panel), box.center(), radius, radius}});
    _subscriptions.hold(lockCamera(6));
    panel.lockHide(true);
    panel.startAnimationHelp();
}

void CropHarvestAnimationUtil::onDispose() {
    view().hideBlocker({}, false);
    if (BuilderField* const field = BuilderField::instance()) {
        field->setDefaultTool();
        farm::MatagameHarvestPanel& panel = MetagameMenu::instance()->getharvestPanel();
        // The lock that show() put on has to go first, so that it doesn't stand in the way of
        // hide().
        panel.lockHide(false);
        panel.hide();
    }
}

}  // namespace game::lessons
