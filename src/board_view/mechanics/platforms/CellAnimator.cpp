/*
 * Moves the views of one cell together along a path of cells. The constructor collects them with
 * their start points and flags; setProgress() then asks the path for an offset and places each
 * view relative to its start, so calls don't build on one another and may skip values.
 * onComplete() restores what the flags ask for and lets go of the views.
 */
#include "board_view/mechanics/platforms/CellAnimator.h"

#include <algorithm>
#include <cmath>

#include "board_view/cells/CellsLayer.h"
#include "board_view/field/FieldItemsVisibilityController.h"
#include "board_view/stones/StoneLayer.h"
#include "match3/board/GameCell.h"
#include "platform/base/Numbers.h"

namespace game::board_view {

using display::DisplayObject;
using match3::GameCell;
using match3::Position;

namespace {

StepPath pathOf(std::span<const Position> move) {
    // Three positions give two segments; an empty or single-cell move gives none.
    StepPath path(move.empty() ? Position() : move.front());
    for (size_t i = 1; i < move.size(); ++i) {
        path.addSegment(move[i - 1], move[i]);
    }
    return path;
}

/// Converts pixels to the nearest number of cells. Halves are rounded up.
int nearestCells(float pixels) {
    // Unlike std::round, this treats both sides of zero alike: 0.5 cells give 1, -0.5 give 0 and
    // -1.5 give -1.
    return toInt(std::floor(pixels / CellsLayer::CELL + 0.5F));
}

}  // namespace

CellAnimator::CellAnimator(const GameCell& cell, std::span<const Position> move, float inTheta, StoneLayer& stoneLayer,
                           std::span<BaseCellLayer* const> layers,
                           const FieldItemsVisibilityController& visibilityController)
    : _visibilityController(refTo(&visibilityController)),
      _start(move.empty() ? Position{cell.posX(), cell.posY()} : move.front()),
      _path(pathOf(move)),
      _inTheta(inTheta) {
    // The layers go before the stone, so that a blocker found in both ends up with the entry made
    // for the stone, without its layer's flags.
    for (const BaseCellLayer* layer : layers) {
        carryItems(*layer, cell);
    }
    carryStone(stoneLayer, cell);
}

float CellAnimator::getTempDistance(std::span<const Position> move) {
    return pathOf(move).getDistance();
}

/// Notes a view that moves with the cell. A blocker is found twice, in its layer and on its stone; the later entry
/// replaces the first.
ViewPoint& CellAnimator::carry(DisplayObject& view) {
    std::erase_if(_views, [&](const Carried& carried) { return carried.view.get() == &view; });
    _views.push_back({refTo(&view), {.start = {view.x(), view.y()}, .visible = view.visible()}});
    // The reference is good only until the next carry(), which may move the vector's elements.
    return _views.back().point;
}

void CellAnimator::carryItems(const BaseCellLayer& layer, const GameCell& cell) {
    const auto carryItem = [&](DisplayObject& view, bool rotate) {
        ViewPoint& point = carry(view);
        point.revert = layer.getRevert();
        point.changeVisible = layer.changeVisible();
        point.rotate = rotate;
        point.dRotation = view.rotation();
    };
    if (DisplayObject* const view = layer.getView(_start.x, _start.y)) {
        carryItem(*view, layer.getRotate());
    }
    for (const EffectData& effect : layer.getListView(cell)) {
        // Clips are held weakly here; one that is already gone is skipped.
        if (const Ref<DisplayObject> clip = effect.view.lock()) {
            carryItem(*clip, false);
        }
    }
}

void CellAnimator::carryStone(StoneLayer& stoneLayer, const GameCell& cell) {
    StoneWrapper* const wrapper = stoneLayer.getStoneWrapper(cell.getStone());
    if (!wrapper) {
        return;
    }
    wrapper->setCurrentAnimator(nullptr);
    wrapper->setScale(1);
    // The start is the point of the start cell and replaces the wrapper's own position, so a stone
    // that is off its cell is back in line at the next progress.
    carry(*wrapper).start = CellsLayer::getPoint(_start.x, _start.y);
    for (const Blocker kind : BLOCKERS) {
        if (StoneBlockerGfx* const blocker = wrapper->getBlocker(kind)) {
            carry(*blocker);
        }
    }
}

void CellAnimator::setProgress(float value) {
    _progress = value;
    const std::optional<StepPath::Moment> moment = _path.at(value);
    if (!moment) {
        return;
    }
    // Must come before the loop below, so that it doesn't touch disposed views.
    std::erase_if(_views, [](const Carried& carried) { return carried.view->disposed(); });
    const auto [offset, share, segment] = *moment;
    // Visibility is decided once for the whole cell, by the cell it is nearest to: with an offset
    // of 0.6 cells to the right, that is already the next one.
    const bool isShown =
        _visibilityController->visiblePosition(_start.x + nearestCells(offset.x), _start.y + nearestCells(offset.y));
    for (const auto& [view, point] : _views) {
        view->setX(point.start.x + offset.x);
        view->setY(point.start.y + offset.y);
        if (point.rotate) {
            // With an initial rotation of 90, an inTheta of 90 and half of the step done, the view
            // stands at 135.
            view->setRotation(point.dRotation + _inTheta * share);
        }
        if (point.changeVisible) {
            view->setVisible(isShown);
        }
    }
}

void CellAnimator::onComplete() {
    // Taking the list out of the member makes a second call do nothing, and releases the views
    // after the loop.
    for (const auto& [view, point] : std::exchange(_views, {})) {
        if (point.changeVisible) {
            view->setVisible(point.visible);
        }
        if (point.revert) {
            view->setX(point.start.x);
            view->setY(point.start.y);
        }
    }
}

}  // namespace game::board_view
