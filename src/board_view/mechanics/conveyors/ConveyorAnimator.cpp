/*
 * Moves the views of one belt cell by hand while the board already holds the result of the move.
 * The constructor collects the stone, layer items and clips with their starting points;
 * updateProgress() turns progress into an offset that moveViews() adds to those points. On a step
 * through a portal, copies and containers are set up once and then driven by the step's share,
 * until another step or onComplete() removes them.
 */
#include "board_view/mechanics/conveyors/ConveyorAnimator.h"

#include "board_view/cells/CellsLayer.h"
#include "board_view/stones/StoneLayer.h"
#include "board_view/stones/StoneWrapper.h"
#include "match3/board/GameCell.h"

namespace game::board_view {

using display::DisplayObject;
using match3::Conveyor;

// The stone is looked up in the cell where the move ends, but the layer items in the cell where it
// begins. _path is built from _start, so _start must be declared before it.
ConveyorAnimator::ConveyorAnimator(const Conveyor& conveyor, size_t index, StoneLayer& stoneLayer,
                                   std::span<BaseCellLayer* const> layers)
    : _start(conveyor.unionCells[index]->position()),
      _steps(conveyor.getMovePath(index)),
      _path(_start),
      _wrapper(refTo(stoneLayer.getStoneWrapper(conveyor.getTarget(index)->getStone()))) {
    for (const Conveyor::Step& step : _steps) {
        _path.addSegment(step.from, step.to);
    }
    if (_wrapper) {
        _wrapper->stopMoving();
        _wrapper->setScale(1);
        _views.push_back({_wrapper, CellsLayer::getPoint(_start.x, _start.y)});
    }
    for (const BaseCellLayer* layer : layers) {
        carryItems(*layer, *conveyor.unionCells[index]);
    }
}

void ConveyorAnimator::carryItems(const BaseCellLayer& layer, const match3::GameCell& cell) {
    if (DisplayObject* const view = layer.getView(_start.x, _start.y)) {
        _views.push_back({refTo(view), {view->x(), view->y()}, layer.getRevert(), &layer});
    }
    for (const EffectData& effect : layer.getListView(cell)) {
        const Ref<DisplayObject> clip = effect.view.lock();
        // A clip that is marked for removal is taken off the board instead of travelling.
        if (clip && effect.removeView) {
            clip->removeFromParent(true);
        } else if (clip) {
            _views.push_back({clip, {clip->x(), clip->y()}, layer.getRevert()});
        }
    }
}

void ConveyorAnimator::updateProgress(float value) {
    const std::optional<StepPath::Moment> moment = _path.at(value);
    if (!moment) {
        return;
    }
    // Views may be disposed during the move, so they are dropped before anything touches them.
    std::erase_if(_views, [](const Carried& carried) { return carried.view->disposed(); });
    // True also while no portal is shown; on an ordinary step removeTeleporting() then finds
    // nothing to do.
    if (_teleporting != moment->index) {
        removeTeleporting();
        if (const Conveyor::Step& step = _steps[moment->index]; step.teleportOutDirection) {
            _teleporting = moment->index;
            startTeleporting(step);
        }
    }
    moveViews(moment->offset);
    if (_teleporting && _wrapper) {
        _wrapper->setTeleportEffect(moment->share);
    }
    for (const Ref<TeleportCellContainer>& container : _containers) {
        container->setTeleportEffect(moment->share);
    }
}

void ConveyorAnimator::moveViews(Point offset) {
    for (const Carried& carried : _views) {
        // Counted from the start, not from the last place: a view from x = 120 with an offset of
        // 30 stands at 150, however often this runs.
        carried.view->setX(carried.start.x + offset.x);
        carried.view->setY(carried.start.y + offset.y);
    }
}

void ConveyorAnimator::startTeleporting(const Conveyor::Step& step) {
    // The views must stand at the step's entrance before they are copied, because each clone takes
    // its place from its view.
    moveViews(CellsLayer::getPoint(step.in.x, step.in.y) - CellsLayer::getPoint(_start.x, _start.y));
    for (const auto& [view, start, revert, layer] : _views) {
        if (const Ref<DisplayObject> clone = layer && view->parent() ? layer->getClone(*view) : nullptr) {
            clone->setX(view->x());
            clone->setY(view->y());
            _containers.push_back(make<TeleportCellContainer>(step, view, clone));
        }
    }
    if (_wrapper) {
        _wrapper->createFakeTeleportView(
            {.teleportInDirection = step.teleportInDirection, .teleportOutDirection = step.teleportOutDirection}, true);
    }
}

void ConveyorAnimator::removeTeleporting() {
    // Emptying the state as it is read makes a second call harmless.
    if (std::exchange(_teleporting, std::nullopt) && _wrapper) {
        _wrapper->completeTeleportEffect();
    }
    for (const Ref<TeleportCellContainer>& container : std::exchange(_containers, {})) {
        container->completeTeleportEffect();
    }
}

void ConveyorAnimator::onComplete() {
    removeTeleporting();
    // Only views marked for return are left in the list, and the zero offset puts them back at
    // their start. The stone is not marked, so it stays where the move ended.
    std::erase_if(_views, [](const Carried& carried) { return !carried.revert; });
    moveViews({});
    _views.clear();
}

}  // namespace game::board_view
