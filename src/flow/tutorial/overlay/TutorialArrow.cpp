/*
 * Builds an arrow from a dialog template, turns it and sets it bobbing without end. The bob moves
 * only an inner element, which leaves the arrow's own position and scale to updatePosition().
 * Building doesn't place the arrow, so updatePosition() has to follow once there is a parent, and
 * again when the target has moved.
 */
#include "flow/tutorial/overlay/TutorialArrow.h"

#include <cmath>

#include "assets/CoreLoaderBase.h"
#include "board_view/cells/CellsLayer.h"
#include "display/tree/tweenProperties.h"
#include "match3/board/Direction.h"
#include "platform/tween/Tween.h"

namespace game::flow {

void TutorialArrow::construct() {
    constexpr float FARTHEST = -164;
    constexpr float NEAREST = -118;
    UIConstructor::construct();
    setName("TutorialArrow");
    setAtlases(assets::CoreLoaderBase::DIALOGS_ATLAS);
    buildOrUpdateUI(getTemplateData(assets::CoreLoaderBase::DIALOGS, "TutorialArrow"));
    // The data names the side from which the arrow comes.
    if (const match3::Direction* const side = match3::Direction::getDirectionByName(_data.direction)) {
        setRotation(static_cast<float>(match3::Direction::invert(side)->rotation()));
    }
    DisplayObject* const arrow = getElement("TuroialArrowForAnim");
    arrow->setY(FARTHEST);
    tween::to(arrow, 1.15, {{display::Y, NEAREST}}).ease(tween::Ease::Linear).yoyo().repeat(tween::FOREVER);
}

void TutorialArrow::updatePosition() {
    // A target wins over `cellPivot`. With neither a target nor a grid to use, the point counts as
    // one of the parent's.
    const bool isOnBoard = !_target && _data.cellPivot && _grid;
    const DisplayObject* const space = _target ? _target.get() : isOnBoard ? _grid.get() : parent();
    const Point point = isOnBoard ? board_view::CellsLayer::getPoint(_data.pX, _data.pY)
                                  : Point{static_cast<float>(_data.pX), static_cast<float>(_data.pY)};
    const Point place = parent()->globalToLocal(space->localToGlobal(point));
    setX(place.x);
    setY(place.y);
    // The absolute value keeps a mirrored target from mirroring the arrow.
    setScale(_data.scale * std::abs(space->globalScaleX() / parent()->globalScaleX()));
}

}  // namespace game::flow
