/*
 * Adds the offsets of a path to the place that the view has on construction, so the view has to
 * stand at the start of the path by then.
 */
#include "board_view/mechanics/swapblocks/SwapblockAnimator.h"

#include "match3/mechanics/swapblocks/Swapblock.h"

namespace game::board_view {

SwapblockAnimator::SwapblockAnimator(const match3::Swapblock& swapblock, Ref<display::DisplayObject> view, bool revert)
    : _view(std::move(view)),
      _viewPoint{.start = {_view->x(), _view->y()}, .revert = revert},
      _path(swapblock.path.front()),
      _time(swapblock.getTotalTime()) {
    // Each pair of neighbours makes a segment: three positions give two. The path needs at least
    // one position, because front() is read above.
    for (size_t step = 1; step < swapblock.path.size(); ++step) {
        _path.addSegment(swapblock.path[step - 1], swapblock.path[step]);
    }
}

void SwapblockAnimator::setProgress(float value) {
    _progress = value;
    // Without a moment for this progress the view stays where it is.
    if (const std::optional<StepPath::Moment> moment = _path.at(value)) {
        moveTo(_viewPoint.start + moment->offset);
    }
}

void SwapblockAnimator::onComplete() {
    if (_viewPoint.revert) {
        moveTo(_viewPoint.start);
    }
}

void SwapblockAnimator::moveTo(Point point) {
    _view->setX(point.x);
    _view->setY(point.y);
}

}  // namespace game::board_view
