/*
 * Splits a view's passage through a portal into two clipped halves: the copy in _in and the view
 * itself in _out. construct() slips this container into the view's place, setTeleportEffect()
 * moves only the copy, and completeTeleportEffect() undoes the arrangement.
 */
#include "board_view/mechanics/conveyors/TeleportCellContainer.h"

#include "board_view/cells/CellsLayer.h"
#include "match3/board/Direction.h"

namespace game::board_view {

using match3::Direction;

namespace {

/// The area on the belt's side of a portal's gate, which lies at one side of the cell. It is large enough for every
/// view.
Rectangle insideOfGate(match3::Position cell, const Direction* side) {
    constexpr float REACH = 6 * CellsLayer::CELL;
    const Point gate = CellsLayer::getPoint(cell.x, cell.y) +
                       Direction::approximatePoint({CellsLayer::CELL / 2, CellsLayer::CELL / 2}, side);
    // The middle lies as far behind the gate as the square reaches, so one edge falls exactly on
    // the gate. With a gate at x = 64 on the right side and a cell of 64, the area runs from x =
    // -704 to 64.
    const Point middle = gate - Direction::approximatePoint({REACH, REACH}, side);
    return {middle.x - REACH, middle.y - REACH, 2 * REACH, 2 * REACH};
}

}  // namespace

TeleportCellContainer::TeleportCellContainer(const match3::Conveyor::Step& step, Ref<DisplayObject> view,
                                             Ref<DisplayObject> clone)
    : _step(step), _view(std::move(view)), _clone(std::move(clone)), _cloneStart{_clone->x(), _clone->y()} {}

void TeleportCellContainer::construct() {
    DisplayObjectContainer& layer = *_view->parent();
    // Must come before the view is moved into _out, since its index in the layer gives the depth
    // for the container. The view needs a parent at this point.
    layer.addChildAt(refTo(this), layer.getChildIndex(_view.get()));
    addChild(_in);
    addChild(_out);
    _in->addChild(_clone);
    _out->addChild(_view);
    _in->setClipRect(insideOfGate(_step.in, _step.teleportInDirection));
    _out->setClipRect(insideOfGate(_step.to, _step.teleportOutDirection));
}

void TeleportCellContainer::setTeleportEffect(float progress) {
    const Point place =
        _cloneStart +
        Direction::approximatePoint({CellsLayer::CELL, CellsLayer::CELL}, _step.teleportInDirection) * progress;
    _clone->setX(place.x);
    _clone->setY(place.y);
}

void TeleportCellContainer::completeTeleportEffect() {
    // The view is taken out before the container is removed, or it would go with it. If something
    // else has moved the view in the meantime, it stays where it is.
    if (parent() && _view->parent() == _out.get()) {
        parent()->addChildAt(_view, parent()->getChildIndex(this));
    }
    removeFromParent(true);
}

}  // namespace game::board_view
